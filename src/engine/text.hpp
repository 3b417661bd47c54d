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
/// A number with exactly so many decimals. Halves are rounded to the even digit.
std::string fixed(double value, int decimals);
/// A number with at most so many significant digits and no trailing zeros. Larger ones look like "1.5E+20".
std::string general(double value, int digits);
/// A number with at least so many digits: 7 is "07".
std::string padded(int value, int digits);
/// "1,234,567".
std::string grouped(std::int64_t value);

/// The whole text as a number, blanks around it allowed; none for anything else.
std::optional<int> toInt(std::string_view text);
std::optional<std::int64_t> toInteger(std::string_view text);
std::optional<double> toNumber(std::string_view text);

/// The nearest whole number. Halves are rounded to the even one.
int rounded(double value);
/// A number rounded to so many decimals.
double rounded(double value, int decimals);

std::string lower(std::string_view text);
std::string upper(std::string_view text);
std::string trimmed(std::string_view text);
std::vector<std::string> split(std::string_view text, std::string_view separator, bool keepEmpty = true);
std::string join(const std::vector<std::string>& parts, std::string_view separator);
std::string replaced(std::string_view text, std::string_view what, std::string_view with);
bool contains(std::string_view text, std::string_view what);

/// Encodes a text for addresses and forms: everything but letters, digits and "-_.~".
std::string percentEncoded(std::string_view text);
std::string percentDecoded(std::string_view text);

/// The number of letters, not of bytes.
int length(std::string_view utf8);
/// The letter that begins at byte `at`, which is moved to the next letter.
char32_t nextLetter(std::string_view utf8, std::size_t& at);
void append(std::string& utf8, char32_t letter);
std::string firstLetters(std::string_view utf8, int count);
bool isUtf8(std::string_view text);
/// A name from outside, as it may stand in a text with tags: each "<" becomes a "‹", which opens none.
std::string withoutTags(std::string_view name);

}  // namespace engine::text
