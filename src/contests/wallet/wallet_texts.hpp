#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// How the contests write money and dates.
inline std::string rupees(std::string_view amount) { return "₹" + std::string(amount); }
inline std::string rupees(int amount) { return rupees(std::to_string(amount)); }

/// Reads a time from the server as ticks of the device's clock; 0 where the text is none.
std::int64_t localTimeOf(const std::string& wire);
/// The date as text; "N/A" for 0.
std::string dayText(std::int64_t local);
std::string dayAndTimeText(std::int64_t local);
/// The time that has passed: "2 D 5 H ", in smaller units for less than a day.
std::string timeSince(std::int64_t local);
