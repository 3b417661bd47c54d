#include "engine/text.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cwctype>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace engine::text {

namespace {

template <class Number, class... Form>
std::string printed(Number value, Form... form) {
  std::array<char, 400> buffer;
  const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, form...).ptr;
  return {buffer.data(), end};
}

template <class Number>
std::optional<Number> parsed(std::string_view text) {
  std::string whole = trimmed(text);
  if (whole.starts_with('+')) whole.erase(0, 1);
  Number value{};
  const char* end = whole.data() + whole.size();
  const auto [stop, error] = std::from_chars(whole.data(), end, value);
  return !whole.empty() && stop == end && error == std::errc() ? std::optional(value) : std::nullopt;
}

bool isLetterOrDigit(char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

/// Writes the shortest text for a number, without an exponent within the usual range.
template <class Number>
std::string shortest(Number value) {
  const Number size = std::abs(value);
  return value == 0                                    ? "0"
         : size >= Number(1e-5) && size < Number(1e15) ? printed(value, std::chars_format::fixed)
                                                       : printed(value);
}

}  // namespace

std::string number(float value) { return shortest(value); }
std::string number(double value) { return shortest(value); }

std::string fixed(double value, int decimals) {
  std::string text = printed(value, std::chars_format::fixed, decimals);
  // Removes the sign from "-0.0".
  if (text.starts_with('-') && text.find_first_of("123456789") == std::string::npos) text.erase(0, 1);
  return text;
}

std::string general(double value, int digits) {
  if (value == 0) return "0";
  return std::isfinite(value) ? fmt::format("{:.{}G}", value, digits) : printed(value);
}

std::string padded(int value, int digits) { return fmt::format("{:0{}}", value, digits + (value < 0)); }

std::string grouped(std::int64_t value) {
  std::string text = std::to_string(value);
  const int first = value < 0 ? 1 : 0;
  for (int at = static_cast<int>(text.size()) - 3; at > first; at -= 3)
    text.insert(static_cast<std::size_t>(at), 1, ',');
  return text;
}

std::optional<int> toInt(std::string_view text) { return parsed<int>(text); }
std::optional<std::int64_t> toInteger(std::string_view text) { return parsed<std::int64_t>(text); }
std::optional<double> toNumber(std::string_view text) {
  const auto value = parsed<double>(text);
  return value && std::isfinite(*value) ? value : std::nullopt;
}

int rounded(double value) { return static_cast<int>(std::clamp(std::nearbyint(value), -2147483648.0, 2147483647.0)); }
double rounded(double value, int decimals) {
  const double scale = std::pow(10.0, decimals);
  return std::nearbyint(value * scale) / scale;
}

namespace {

bool isAscii(std::string_view text) {
  return std::ranges::none_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0x80; });
}

/// Letter by letter, as all languages have them.
std::string inOtherCase(std::string_view text, std::wint_t (*change)(std::wint_t, locale_t)) {
  static const locale_t allLetters = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string result;
  for (std::size_t at = 0; at < text.size();)
    append(result, static_cast<char32_t>(change(static_cast<std::wint_t>(nextLetter(text, at)), allLetters)));
  return result;
}

}  // namespace

std::string lower(std::string_view text) {
  if (!isAscii(text) && isUtf8(text)) return inOtherCase(text, &::towlower_l);
  std::string result(text);
  for (char& c : result)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return result;
}

std::string upper(std::string_view text) {
  if (!isAscii(text) && isUtf8(text)) return inOtherCase(replaced(text, "ß", "ss"), &::towupper_l);
  std::string result(text);
  for (char& c : result)
    if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
  return result;
}

std::string trimmed(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n\v\f";
  const std::size_t first = text.find_first_not_of(kBlanks);
  if (first == std::string_view::npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(kBlanks) - first + 1));
}

std::vector<std::string> split(std::string_view text, std::string_view separator, bool keepEmpty) {
  std::vector<std::string> parts;
  for (std::size_t from = 0; from <= text.size();) {
    const std::size_t end = separator.empty() ? text.size() : std::min(text.find(separator, from), text.size());
    if (end > from || keepEmpty) parts.emplace_back(text.substr(from, end - from));
    from = end + std::max<std::size_t>(separator.size(), 1);
  }
  return parts;
}

std::string join(const std::vector<std::string>& parts, std::string_view separator) {
  return fmt::format("{}", fmt::join(parts, separator));
}

std::string replaced(std::string_view text, std::string_view what, std::string_view with) {
  return what.empty() ? std::string(text) : join(split(text, what), with);
}

bool contains(std::string_view text, std::string_view what) { return text.find(what) != std::string_view::npos; }

std::string percentEncoded(std::string_view text) {
  std::string result;
  for (const char c : text) {
    if (isLetterOrDigit(c) || std::string_view("-_.~").find(c) != std::string_view::npos)
      result += c;
    else
      result += fmt::format("%{:02X}", static_cast<unsigned char>(c));
  }
  return result;
}

std::string percentDecoded(std::string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      result += static_cast<char>(byte);
      i += 2;
    } else {
      result += text[i] == '+' ? ' ' : text[i];
    }
  }
  return result;
}

namespace {
bool startsLetter(char c) { return (static_cast<unsigned char>(c) & 0xC0) != 0x80; }
}  // namespace

int length(std::string_view utf8) { return static_cast<int>(std::ranges::count_if(utf8, startsLetter)); }

char32_t nextLetter(std::string_view utf8, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return i < utf8.size() ? static_cast<unsigned char>(utf8[i]) : 0u; };
  const unsigned first = byte(at);
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  char32_t letter = more ? first & (0x3Fu >> more) : first;
  for (int i = 1; i <= more; ++i) letter = letter << 6 | (byte(at + static_cast<std::size_t>(i)) & 0x3F);
  at += static_cast<std::size_t>(more) + 1;
  return letter;
}

void append(std::string& utf8, char32_t letter) {
  const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
  constexpr std::array kLeads{0x00u, 0xC0u, 0xE0u, 0xF0u};
  utf8 += static_cast<char>(kLeads[static_cast<std::size_t>(more)] | letter >> 6 * more);
  for (int i = more - 1; i >= 0; --i) utf8 += static_cast<char>(0x80u | (letter >> 6 * i & 0x3Fu));
}

std::string firstLetters(std::string_view utf8, int count) {
  std::size_t end = 0;
  for (; end < utf8.size(); ++end)
    if (startsLetter(utf8[end]) && count-- <= 0) break;
  return std::string(utf8.substr(0, end));
}

std::string withoutTags(std::string_view name) { return replaced(name, "<", "\u2039"); }

bool isUtf8(std::string_view text) {
  for (std::size_t i = 0; i < text.size();) {
    const auto lead = static_cast<unsigned char>(text[i]);
    const std::size_t size = lead < 0x80                   ? 1
                             : lead >= 0xC2 && lead < 0xE0 ? 2
                             : lead >= 0xE0 && lead < 0xF0 ? 3
                             : lead >= 0xF0 && lead < 0xF5 ? 4
                                                           : 0;
    if (!size || i + size > text.size()) return false;
    for (std::size_t k = 1; k < size; ++k)
      if (startsLetter(text[i + k])) return false;
    i += size;
  }
  return true;
}

}  // namespace engine::text
