#pragma once

#include <optional>
#include <string>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"
#include "teams/look/head.hpp"

/// The body and clothes of one umpire, or of the man who hands over the award. After an over the two swap them, and so
/// seem to have changed ends.
class UmpireKit : public engine::Component {
 public:
  enum class End { bowlers, squareLeg, award };

  /// Dresses him as the man who stands at `end` in the first over. In a Test match he wears a white coat.
  void wear(End end);

 private:
  void wake() override;
  engine::SkinnedRenderer* part(const std::string& mesh);

  std::optional<Head> head;
  engine::SkinnedRenderer *arms = nullptr, *hands = nullptr;
  engine::SkinnedRenderer *shirt = nullptr, *trousers = nullptr, *shoes = nullptr, *hat = nullptr;
};
