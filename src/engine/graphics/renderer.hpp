#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/listed.hpp"
#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"

namespace engine {

class Animator;
class DrawList;

/// Base class of everything that cameras draw.
class Renderer : public Listed<Renderer> {
 public:
  bool castsShadow = true;

  /// The space that it takes in the world when its object is at that place.
  virtual Bounds boundsAt(const Pose& place) const = 0;
  Bounds bounds() const { return boundsAt(object.worldPose()); }
  /// Whether any active camera has it in its picture. Also works without a window, since rules of the game ask for it.
  bool isVisible() const;

  /// Adds what it shows to the list. Called for each camera or light that sees its bounds.
  virtual void addTo(DrawList& list) const = 0;
  /// True if it never moves, so that its shadow is drawn only once.
  virtual bool isStill() const { return false; }
  /// A number that changes whenever a renderer that never moves is shown or hidden.
  static unsigned stillVersion();

 protected:
  Renderer() = default;
  void disable() override;
};

/// Shows a mesh at its object's place.
class MeshRenderer : public Renderer {
 public:
  MeshRenderer() = default;
  MeshRenderer(MeshPtr shownMesh, MaterialPtr material) : mesh(std::move(shownMesh)), materials{std::move(material)} {}

  MeshPtr mesh;
  /// One material for each part of the mesh. The last one is used for all further parts.
  std::vector<MaterialPtr> materials;
  /// The least size on the screen, in pixels, for round things that one must be able to follow far away. One that is
  /// drawn larger for that lies on the ground, and not in it.
  float leastPixels = 0;
  /// If true, the mesh never moves. When the scene is loaded, it is joined with others of the same material.
  bool isStatic = false;

  Material* material() const { return materials.empty() ? nullptr : materials.front().get(); }
  void setMaterial(MaterialPtr shared) { materials.assign(1, std::move(shared)); }
  /// A copy of the material that only this renderer uses. It is made on the first call.
  Material& ownMaterial(int index = 0);

  Bounds boundsAt(const Pose& place) const override;
  void addTo(DrawList& list) const override;
  bool isStill() const override { return isStatic; }

  void configure(const Attributes& attributes) override;

 private:
  std::vector<const Material*> owned_;
};

/// Shows a mesh that bends with the skeleton of an `Animator`, on the same object or above it. All figures with the
/// same mesh are drawn in one call, whatever their materials, if these use the shader "figure" with the same switches.
class SkinnedRenderer : public MeshRenderer {
 public:
  using MeshRenderer::MeshRenderer;

  /// Details smaller than this many metres are left out at any distance.
  float leastDetail = 0;

  Animator* animator() const;
  Bounds boundsAt(const Pose& place) const override;
  void addTo(DrawList& list) const override;

 private:
  mutable Ref<Animator> animator_;
};

/// Joins the meshes of all static renderers below `root` that share a material, and replaces the renderers.
void mergeStatic(Object& root);

}  // namespace engine
