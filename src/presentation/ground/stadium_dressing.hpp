#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"
#include "engine/single.hpp"

// Small things that make a stadium look alive. None of them drives the match.

/// The advertising boards round the rope, each with a picture drawn at random, and the sight screens of a Test match.
class StadiumBanners : public engine::Single<StadiumBanners> {
 public:
  /// Eleven materials. The last one is that of the boards.
  std::vector<engine::MaterialPtr> bannerMat;
  engine::TexturePtr bannerTexture;
  /// The material of the ribbons along the tiers.
  engine::MaterialPtr stadiumAdBannersMat = engine::findMaterial("banner");
  engine::vec2 materialOffset{0};
  std::string sightscreen1pre = "sight_screen", sightscreen2pre = "sight_screen";  // templates
  engine::Ref<engine::Object> sightscreen1, sightscreen2;

  /// The cells of the boards' texture: five for the boards of four metres, and five for those of six.
  static const std::array<engine::vec2, 5> random4, random6;
  std::vector<engine::MeshPtr> meshes4, meshes6;

 private:
  void wake() override;
  void start() override;
  void disable() override { stadiumAdBannersMat->textureOffset = {0, 0}; }
  void placePanels();
};

/// Moves the picture on the ribbons along the tiers. It starts when one of its routines is run.
class StadiumAdvertismentBanner : public engine::Single<StadiumAdvertismentBanner> {
 public:
  engine::MaterialPtr bannerMaterial = engine::findMaterial("banner");
  engine::TexturePtr secondBg, secongMainTex;
  // In lengths of the picture a second.
  float leftAndRightSpeed = 0.05f, upAndDownSpeed = 1;
  /// Where the picture moves: 0 to the left, 1 to the right, 2 up, 3 down.
  int side = 0;
  /// Both are true while the picture moves sideways.
  bool changeSide = false, upDownDone = true;
  bool secondVariation = false;

  /// Moves the picture left, up, right and down, for ever.
  engine::Routine cycle();
  /// Shows the second background for a second, and then the second picture.
  engine::Routine vary();

 private:
  void update() override;
  void disable() override { bannerMaterial->textureOffset = {0, 0}; }
  void turnTo(int next);
};

/// The lit lamps of the towers.
class FloodLights : public engine::Component {
 public:
  /// The material of the lamps, or null if nothing shines.
  engine::Material* material() const;
};

/// Turns a lamp's glow towards the camera.
class RotateToCamera : public engine::Component {
 private:
  void start() override { turn(); }
  void lateUpdate() override { turn(); }
  void turn();
};

/// Shows how many metres the last hit went.
class SixDistance : public engine::Component {
 private:
  void enable() override;
};
