#include "engine/animation/lines.hpp"

#include <charconv>
#include <stdexcept>

namespace engine {
namespace {

bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }

bool parse(std::string_view word, float& value) {
  if (word.starts_with('+')) word.remove_prefix(1);
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  return error == std::errc() && end == word.data() + word.size();
}

}  // namespace

Line::Line(std::string_view text) {
  for (std::size_t i = 0; i < text.size();) {
    if (isBlank(text[i])) {
      ++i;
      continue;
    }
    std::string word;
    for (bool quoted = false; i < text.size() && (quoted || !isBlank(text[i])); ++i) {
      if (text[i] == '"')
        quoted = !quoted;
      else
        word += text[i];
    }
    words_.push_back(std::move(word));
  }
}

const std::string& Line::peek() const {
  static const std::string none;
  return done() ? none : words_[next_];
}

std::string Line::take() {
  if (done()) throw std::runtime_error("something is missing at the end");
  return words_[next_++];
}

bool Line::take(std::string_view word) {
  if (done() || words_[next_] != word) return false;
  ++next_;
  return true;
}

float Line::number() { return toFloat(take()); }

bool Line::numberFollows() const {
  float value;
  return !done() && parse(words_[next_], value);
}

float toFloat(std::string_view word) {
  float value = 0;
  if (!parse(word, value)) throw std::runtime_error("'" + std::string(word) + "' is no number");
  return value;
}

void readLines(std::string_view text, std::string_view from, const std::function<void(std::string_view)>& read) {
  for (int number = 1; !text.empty(); ++number) {
    const auto end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    line = line.substr(0, line.find('#'));
    if (line.find_first_not_of(" \t\r") == std::string_view::npos) continue;
    try {
      read(line);
    } catch (const std::exception& e) {
      throw std::runtime_error(std::string(from) + ":" + std::to_string(number) + ": " + e.what());
    }
  }
}

}  // namespace engine
