#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"
#include "engine/object.hpp"

namespace engine {

class Animator;
class DrawList;

/// Everything that cameras draw: it knows its bounds and is asked for them.
class Renderer : public Component {
 public:
  bool castsShadow = true;

  virtual Bounds bounds() const = 0;
  /// Whether any active camera has it in its picture; also true to the rules of a headless game.
  bool isVisible() const;
  static const std::vector<Renderer*>& allActive();

  /// Says how to draw it.
  virtual void addTo(DrawList& list) const = 0;
  /// Never moves, so that its shadow is worked out once.
  virtual bool isStill() const { return false; }
  /// Rises whenever something still is shown or hidden.
  static unsigned stillVersion();

 protected:
  Renderer() = default;
  void enable() override;
  void disable() override;
};

/// Shows a mesh at its object's place.
class MeshRenderer : public Renderer {
 public:
  MeshRenderer() = default;
  MeshRenderer(MeshPtr shownMesh, MaterialPtr material) : mesh(std::move(shownMesh)), materials{std::move(material)} {}

  MeshPtr mesh;
  /// One for each part of the mesh; the last one serves all further parts.
  std::vector<MaterialPtr> materials;
  /// No picture shows it smaller than so many pixels: what one must follow far away.
  float leastPixels = 0;
  /// Never moves: joined with others of its material when the scene was loaded.
  bool isStatic = false;

  Material* material() const { return materials.empty() ? nullptr : materials.front().get(); }
  void setMaterial(MaterialPtr shared) { materials.assign(1, std::move(shared)); }
  /// Its own copy from the first call on, so that a change here changes nobody else.
  Material& ownMaterial(int index = 0);

  Bounds bounds() const override;
  void addTo(DrawList& list) const override;
  bool isStill() const override { return isStatic; }

  void configure(const Attributes& attributes) override;

 private:
  std::vector<const Material*> owned_;
};

/// Shows a mesh that bends with the skeleton of the animator on its object or above it. All figures that share a mesh
/// are drawn in one go, whatever their materials, as long as these use the shader "figure".
class SkinnedRenderer : public MeshRenderer {
 public:
  using MeshRenderer::MeshRenderer;

  /// Details smaller than this are left out at any distance, in metres.
  float leastDetail = 0;

  Animator* animator() const;
  Bounds bounds() const override;
  void addTo(DrawList& list) const override;

 private:
  mutable Ref<Animator> animator_;
};

/// Joins the meshes of all static renderers below `root` that share a material, and takes their place.
void mergeStatic(Object& root);

}  // namespace engine
