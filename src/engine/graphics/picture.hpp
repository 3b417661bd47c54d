#pragma once

#include <array>
#include <memory>
#include <span>

#include "engine/graphics/draw_list.hpp"
#include "engine/graphics/figure_textures.hpp"
#include "engine/graphics/frame.hpp"
#include "engine/graphics/graphics_card.hpp"

namespace engine {

/// Draws the scene as all cameras see it. Lives as long as the window.
class Picture {
 public:
  Picture();
  ~Picture();

  /// The cameras of the window, into the frame buffer that shows on the screen. Screens hide all but the part `seen`.
  /// A held one shows what they saw last. False where that was drawn straight into the window, which must stay as it
  /// is. `share` is as in `Motion`.
  bool draw(int width, int height, vec4 seen, bool isHeld, float share);

 private:
  /// What shaders make of colours: amounts of light for `finish`, colours of the screen, or those of a texture.
  enum class Output { light, screen, texture };
  void prepare();
  /// What is drawn for the first time takes a moment: shaders are compiled, textures painted and copied. So all of a
  /// new scene, also what it still hides, is drawn once before it shows, too small to be seen.
  void meetScene(const Camera& camera);
  void drawToTexture(const Camera& camera);
  void drawCamera(const Camera& camera, int width, int height, Output output);
  /// The lens is sharp at the figure nearest to the middle of the picture, or at the ground there.
  void setFocus(const Camera& camera);
  void drawShadows(const Camera& camera);
  void drawShadowMap(int map, const glm::mat4& toClip, DrawList::Purpose purpose);
  void drawSky(const glm::mat4& toClip);
  /// For machines without a graphics card: the colours of the grass and the shadows of the stands, on one map.
  void paintTurf(const Material& grass);
  void drawBatches(std::span<const DrawList::Batch> batches, bool depthOnly);
  void drawFlat(const DrawList::Batch& batch);
  void drawMeshes(const DrawList::Batch& batch, bool depthOnly);
  bool isPrinted(const DrawList::Batch& batch) const;
  void drawCrowd(const DrawList::Batch& batch);
  bool isBlurred(vec3 place) const;
  void finish(int width, int height);
  /// Without anything of that, for a scene that has fewer pixels than the window.
  void enlarge(int width, int height);
  void upload(const DrawList& list, bool isSeen = true);

  GraphicsCard card_;
  FigureTextures figures_;
  DrawList list_;
  Frame frame_{};
  StreamBuffer frameBuffer_{GL_UNIFORM_BUFFER}, instances_{GL_ARRAY_BUFFER}, corners_{GL_ARRAY_BUFFER},
      triangles_{GL_ELEMENT_ARRAY_BUFFER};
  std::unique_ptr<Texture> noise_, grass_;
  unsigned flatLayout_ = 0, emptyLayout_ = 0;
  unsigned joints_ = 0, shadows_ = 0, shadowFrame_ = 0;
  unsigned turf_ = 0;
  const Material* turfOf_ = nullptr;
  unsigned turfVersion_ = 0;
  vec3 turfShade_{0};  // the share of the light that is left in a shadow
  int jointRoom_ = 0, shadowSize_ = 0;
  unsigned stillVersion_ = 0;
  vec3 stillSun_{0};
  glm::mat4 stillView_{1};
  std::string metScene_;
  DrawTarget scene_, resolved_, textureDepth_;
  std::array<DrawTarget, 5> glow_;
  std::array<DrawTarget, 2> soft_;
  float focus_ = 0;
  vec3 lastEye_{0}, lastForward_{0};
};

}  // namespace engine
