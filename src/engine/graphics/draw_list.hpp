#pragma once

#include <unordered_map>
#include <vector>

#include "engine/graphics/camera.hpp"
#include "engine/graphics/motion.hpp"
#include "engine/graphics/renderer.hpp"

namespace engine {

class CrowdRenderer;

/// What one camera or one light sees of the scene, sorted so that the graphics card does the same thing for as many as
/// possible in one go. Needs no graphics card itself.
class DrawList {
 public:
  /// One copy of a mesh: the rows of its matrix, and what else its shader asks for.
  struct Instance {
    vec4 row0, row1, row2;
    vec4 extra;  // its figure's row in `joints`, its row in `figureMaterials`
  };
  /// A corner of a ribbon, a particle or a caption.
  struct Corner {
    vec3 position;
    vec2 uv;
    vec4 color;
  };
  /// Neighbours in a list that are drawn in one go.
  struct Batch {
    enum class Kind { mesh, figure, flat, crowd };
    Kind kind;
    const Material* material;
    const Mesh* mesh;
    int part;
    int first, count;  // of `instances`, of `triangles`, or of the crowd's people
    bool onTop;
    const CrowdRenderer* crowd;
  };

  enum class Purpose { picture, shadowOfMoving, shadowOfStill };
  void build(const Frustum& frustum, unsigned layers, const Pose& eye, Purpose purpose, float pixel = 0.001f,
             const std::vector<Renderer*>& of = Renderer::allActive());

  std::vector<Instance> instances;
  std::vector<vec4> joints;        // two for each joint of a figure, `kJoints` joints a figure
  std::vector<vec3> figurePlaces;  // their hips, chests and eyes
  std::vector<const Material*> figureMaterials;
  std::vector<Corner> corners;
  std::vector<std::uint32_t> triangles;  // of `corners`
  std::vector<Batch> batches;

  // What renderers add of themselves.
  void add(const Mesh& mesh, const std::vector<MaterialPtr>& materials, const Pose& pose);
  void add(const Mesh& mesh, const std::vector<MaterialPtr>& materials, const Pose& pose, const Animator& figure,
           float leastDetail);
  /// Flat shapes that face the camera; the corners since the last call belong to this one.
  void addFlat(const Material* material, vec3 middle, bool onTop = false);
  void addCrowd(const CrowdRenderer& crowd, const Material& material, const Mesh& mesh, int first, int count);
  void quad(vec3 a, vec3 b, vec3 c, vec3 d, vec4 color, vec2 uvMin = {0, 0}, vec2 uvMax = {1, 1});

  const Frustum* frustum = nullptr;
  Pose eye;
  float pixel = 0.001f;  // height of one, a metre away
  Purpose purpose = Purpose::picture;
  Motion motion;  // asked for the place of everything that moves

 private:
  struct Entry {
    int order;
    float far;         // see-through things are drawn from the back
    const void* look;  // what must be the same to be drawn together
    const void* shape;
    int part;
    int index;
    Batch batch;
    Instance instance;

    bool joins(const Entry& before) const;
  };
  void addEntry(const Material* material, Batch batch, const Instance& instance, vec3 middle);
  /// Soft dark spots where feet, or a diving man's body, come near the ground.
  void findContacts(const Pose& stands, const FigurePose& pose);
  void addSpots();
  int jointRow(const Animator& figure);
  int materialRow(const Material& material);

  struct Spot {
    vec3 middle;
    float radius, opacity;
  };
  std::vector<Spot> spots_;
  std::vector<Entry> entries_;
  std::vector<std::uint32_t> sorted_;
  std::unordered_map<const void*, int> figures_, materialRows_;
  int flatDone_ = 0;
};

}  // namespace engine
