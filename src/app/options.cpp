#include "app/options.hpp"

#include <charconv>
#include <functional>
#include <map>
#include <string_view>

namespace app {

const char* const kUsage = R"(./play [options]

  --size 1280x720     of the window or the picture
  --full-screen
  --data FOLDER       where settings and matches are kept
  --seed N            the same seed and the same input give the same match

  --headless          plays without a window, as fast as it can
  --shot FILE         writes a picture and ends
  --at SECONDS        when that picture is taken
  --scene NAME        opens one of resources/scenes
)";

namespace {

template <class Number>
bool read(std::string_view text, Number& into) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), into);
  return error == std::errc() && end == text.data() + text.size();
}

bool readSize(std::string_view text, Options& options) {
  const auto x = text.find('x');
  return x != std::string_view::npos && read(text.substr(0, x), options.width) &&
         read(text.substr(x + 1), options.height) && options.width > 0 && options.height > 0;
}

using Take = std::function<bool(Options&, std::string_view)>;

Take text(std::string Options::* member) {
  return [member](Options& options, std::string_view value) {
    options.*member = value;
    return true;
  };
}
template <class Number>
Take number(Number Options::* member) {
  return [member](Options& options, std::string_view value) { return read(value, options.*member); };
}

const std::map<std::string_view, bool Options::*> kSwitches{
    {"--help", &Options::help},
    {"--headless", &Options::headless},
    {"--full-screen", &Options::fullScreen},
};

const std::map<std::string_view, Take> kValues{
    {"--size", [](Options& options, std::string_view value) { return readSize(value, options); }},
    {"--data", text(&Options::data)},
    {"--seed", number(&Options::seed)},
    {"--shot", text(&Options::shot)},
    {"--at", number(&Options::at)},
    {"--scene", text(&Options::scene)},
};

}  // namespace

std::optional<Options> readOptions(std::span<char*> arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view name = arguments[i];
    if (const auto found = kSwitches.find(name); found != kSwitches.end()) {
      options.*found->second = true;
      continue;
    }
    const auto found = kValues.find(name);
    if (found == kValues.end() || ++i == arguments.size() || !found->second(options, arguments[i])) return std::nullopt;
  }
  return options;
}

}  // namespace app
