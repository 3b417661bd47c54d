#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"

namespace engine {
class Caption;
}

// Small things that make a stadium look alive. None of them drives the match.

/// The advertising boards round the rope, each with a picture drawn at random, and the sight screens of a Test match.
class StadiumBanners : public engine::Component {
 public:
  static engine::Ref<StadiumBanners> instance;

  /// Eleven; the last is that of the boards.
  std::vector<engine::MaterialPtr> bannerMat;
  engine::TexturePtr bannerTexture;
  /// Of the printed walls.
  engine::MaterialPtr stadiumAdBannersMat = engine::findMaterial("banner");
  engine::vec2 materialOffset{0};
  engine::Ref<engine::Object> sightscreen1, sightscreen2;

  /// Cells of the boards' texture, by the width of a board in metres.
  static const std::array<engine::vec2, 5> random4, random6;
  std::vector<engine::MeshPtr> meshes4, meshes6;

 private:
  void wake() override;
  void start() override;
  void placePanels();
};

/// The lit lamps of the towers.
class FloodLights : public engine::Component {
 public:
  /// Null where nothing shines.
  engine::Material* material() const;
};

/// Turns a glow towards whoever looks.
class RotateToCamera : public engine::Component {
 private:
  void start() override { turn(); }
  void lateUpdate() override { turn(); }
  void turn();
};

/// Says how many metres the last hit went.
class SixDistance : public engine::Component {
 private:
  void enable() override;
};
