#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"

/// The body and clothes of one umpire. There is a kit for each end, so that the two seem to change ends after an over.
class UmpireKit : public engine::Component {
 public:
  enum class End { bowlers, squareLeg };

  /// In a Test match he wears a white coat.
  void wear(End end);

 private:
  void configure(const engine::Attributes& attributes) override;
  void wake() override;
  engine::SkinnedRenderer& part(const std::string& mesh);

  std::string face = "fair08", skin = "daab8e";  // one of the players' faces
  engine::SkinnedRenderer* shirt = nullptr;
  engine::SkinnedRenderer* trousers = nullptr;
  engine::SkinnedRenderer* shoes = nullptr;
  engine::SkinnedRenderer* hat = nullptr;
};
