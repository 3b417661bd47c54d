#include "auction/data_holder.hpp"

#include <algorithm>
#include <array>

#include "engine/at.hpp"

namespace VazAuction {

namespace {

constexpr std::array<std::string_view, kRoles> kRoleNames{"BATSMAN", "BOWLER", "ALL-ROUNDER", "WICKETKEEPER"};
constexpr std::array<std::string_view, kGrades + 1> kGradeNames{"A", "B", "C", "D", "M"};
constexpr std::array<std::string_view, kCareerLevels> kLevelNames{"Capped", "Uncapped", "Overseas"};

template <class Enum, class Names>
std::optional<Enum> find(const Names& names, std::string_view name) {
  const auto found = std::ranges::find(names, name);
  return found == names.end() ? std::nullopt : std::optional(static_cast<Enum>(found - names.begin()));
}

}  // namespace

std::string inLakh(Rupees amount) { return std::to_string(amount / kLakh) + "L"; }

std::string_view nameOf(Role role) { return engine::at(kRoleNames, role); }
std::string_view nameOf(Grade grade) { return engine::at(kGradeNames, grade); }
std::string_view nameOf(CareerLevel level) { return engine::at(kLevelNames, level); }
std::optional<Role> roleOf(std::string_view name) { return find<Role>(kRoleNames, name); }
std::optional<Grade> gradeOf(std::string_view name) { return find<Grade>(kGradeNames, name); }
std::optional<CareerLevel> careerLevelOf(std::string_view name) { return find<CareerLevel>(kLevelNames, name); }

}  // namespace VazAuction
