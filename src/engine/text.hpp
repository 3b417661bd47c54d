#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Numbers as text, always with a point, and the small operations on text that the game needs.
namespace engine::text {

/// The shortest form that reads back as the same number of its type: 0.1f is "0.1", 2.0f is "2".
std::string number(float value);
std::string number(double value);
/// With exactly so many decimals, half to even.
std::string fixed(double value, int decimals);
/// With at most so many significant digits, no trailing zeros, and "1.5E+20" beyond them.
std::string general(double value, int digits);
/// With at least so many digits: 7 is "07".
std::string padded(int value, int digits);
/// "1,234,567".
std::string grouped(std::int64_t value);

/// The whole text as a number, blanks around it allowed; none for anything else.
std::optional<int> toInt(std::string_view text);
std::optional<std::int64_t> toInteger(std::string_view text);
std::optional<double> toNumber(std::string_view text);

/// To the nearest whole number; halves go to the even one.
int rounded(double value);
/// To so many decimals.
double rounded(double value, int decimals);

std::string lower(std::string_view text);
std::string upper(std::string_view text);
std::string trimmed(std::string_view text);
std::vector<std::string> split(std::string_view text, std::string_view separator, bool keepEmpty = true);
std::string join(const std::vector<std::string>& parts, std::string_view separator);
std::string replaced(std::string_view text, std::string_view what, std::string_view with);
bool contains(std::string_view text, std::string_view what);

/// For addresses and forms: all but letters, digits and "-_.~".
std::string percentEncoded(std::string_view text);
std::string percentDecoded(std::string_view text);

/// Letters, not bytes.
int length(std::string_view utf8);
/// The one that begins at `at`, which moves on to the next.
char32_t nextLetter(std::string_view utf8, std::size_t& at);
void append(std::string& utf8, char32_t letter);
std::string firstLetters(std::string_view utf8, int count);
bool isUtf8(std::string_view text);
/// A name from outside, as it may stand in a text with tags: each "<" becomes a "‹", which opens none.
std::string withoutTags(std::string_view name);

}  // namespace engine::text
