#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// How the contests write money and dates.
inline std::string rupees(std::string_view amount) { return "₹" + std::string(amount); }
inline std::string rupees(int amount) { return rupees(std::to_string(amount)); }

/// Ticks by the device's clock of a time on the wire; 0 where it is none.
std::int64_t localTimeOf(const std::string& wire);
/// "N/A" where it is none.
std::string dayText(std::int64_t local);
std::string dayAndTimeText(std::int64_t local);
/// "2 D 5 H ", and smaller units for less than a day.
std::string timeSince(std::int64_t local);
