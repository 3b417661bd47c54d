#include "modes/live_series_data.hpp"

#include "engine/crypto.hpp"
#include "engine/preferences.hpp"

// The preference holds, in Base64, a 3 and the length of each text, one byte each; then "|", then the texts.

bool LiveSeriesData::SetStringArray(std::string_view key, const std::vector<std::string>& texts) {
  std::string lengths(1, '\3');
  std::string joined;
  for (const std::string& text : texts) {
    if (text.size() > 255) return false;
    lengths += static_cast<char>(text.size());
    joined += text;
  }
  engine::preferences::set(key, engine::crypto::toBase64(lengths) + "|" + joined);
  return true;
}

std::vector<std::string> LiveSeriesData::GetStringArray(std::string_view key) {
  const std::string stored = engine::preferences::getText(key);
  const std::size_t bar = stored.find('|');
  if (bar == std::string::npos || bar < 4) return {};
  const auto lengths = engine::crypto::fromBase64(std::string_view(stored).substr(0, bar));
  if (!lengths || lengths->empty() || lengths->front() != '\3') return {};

  std::vector<std::string> texts;
  std::size_t at = bar + 1;
  for (const char c : lengths->substr(1)) {
    const std::size_t length = static_cast<unsigned char>(c);
    if (at + length > stored.size()) return {};
    texts.push_back(stored.substr(at, length));
    at += length;
  }
  return texts;
}
