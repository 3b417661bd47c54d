#pragma once

#include <array>
#include <cstdint>

#include "engine/animation/skeleton.hpp"

namespace engine {

/// The expression of a face, and the sound that the figure makes.
enum class Expression : std::uint8_t { calm, strain, joy, anger, grief, smile, stern };
enum class Voice : std::uint8_t { silent, talks, sings };

/// The joints of a face against the skull, in the order of `Joint`: each turns and moves what it carries.
using FaceJoints = std::array<Pose, kFaceJoints>;

/// What a picture adds to the posture of a figure: its face, and a turn of the head, which the neck shares.
struct FacePose {
  FaceJoints joints;
  quat turn = kNoTurn;  // in the space of the head

  /// Turns the head of a posture.
  void addTurn(FigurePose& posture) const;
};

/// How far the parts of a face are from where they rest.
struct FaceShape {
  float jaw = 0;                      // open, degrees
  float wide = 0, smile = 0, in = 0;  // the corners of the mouth: outwards, upwards and back, millimetres
  float brows = 0, frown = 0;         // upwards, millimetres; their inner ends downwards, degrees
  float lids = 0;                     // 1 is closed
  float right = 0, up = 0;            // where the eyes look, degrees
  float cross = 0;                    // how far each eye turns towards the nose to look at something near, degrees

  static const FaceShape& of(Expression expression);
  /// The calm face of one man: some smile, some look serious. The same number gives the same face.
  static FaceShape calmOf(std::uint32_t man);
  FaceShape mixed(const FaceShape& with, float share) const;
  FaceJoints joints() const;
};

}  // namespace engine
