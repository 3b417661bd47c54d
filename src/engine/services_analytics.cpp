#include "engine/services_analytics.hpp"

#include <fstream>

#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/json.hpp"
#include "engine/time.hpp"

namespace engine::analytics {

namespace {

constexpr std::uintmax_t kMostKept = 4 << 20;

struct Event {
  std::string time;
  std::string name;
  Parameters parameters;
  FIELDS(time, name, parameters)
};

}  // namespace

void logEvent(std::string_view name, const Parameters& parameters) {
  const auto path = files::dataFolder() / "analytics.jsonl";
  std::error_code ignored;
  if (std::filesystem::file_size(path, ignored) > kMostKept && !ignored)
    std::filesystem::rename(path, files::dataFolder() / "analytics.old.jsonl", ignored);
  const Event event{dates::format(time::utcTicks(), "yyyy-MM-dd'T'HH:mm:ss'Z'"), std::string(name), parameters};
  std::ofstream file(path, std::ios::app);
  file << json::write(event) << '\n';
  if (!file.flush()) throw std::runtime_error("cannot write " + path.string());
}

}  // namespace engine::analytics
