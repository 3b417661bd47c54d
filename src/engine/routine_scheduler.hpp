#pragma once

namespace engine::routines {

/// The places of a frame in which routines go on, in their order.
enum class Phase { physicsStep, main, lateFrame, endOfFrame };

void run(Phase phase);
void beginFrame();
/// Ends those whose owner was hidden or destroyed just now.
void ownersHidden();
void ownersDestroyed();
void endAll();

}  // namespace engine::routines
