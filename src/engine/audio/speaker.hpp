#pragma once

#include <memory>

#include "engine/audio/wave.hpp"
#include "engine/maths.hpp"

/// The sound card, as far as the platform's own files need it.
namespace engine::speaker {

/// False where nothing can be heard.
bool open();
/// False where it is no use to try: no card has been there yet, and the system still knows none.
bool mayOpen();
/// Instead, what would be heard is taken piece by piece.
bool openRecorder();
/// Adds the next piece.
void record(Wave& into, float seconds);
void close();
bool isOpen();
/// False once the card was pulled out or its server has ended: then it has to be closed and opened again.
bool isConnected();

void setVolume(float volume);
void setSilent(bool silent);
void placeListener(const Pose& pose);

/// A recording on the card.
class Buffer {
 public:
  explicit Buffer(const Wave& wave);
  ~Buffer();
  Buffer(const Buffer&) = delete;
  Buffer& operator=(const Buffer&) = delete;

  /// It went with its card.
  bool isLost() const;

 private:
  friend class Voice;
  unsigned id_ = 0;
  int opening_;
};

/// One recording that is being heard. Silent where the card has no more voices. None may outlive its card.
class Voice {
 public:
  /// `distance` is how far away it is still heard in full; 0: everywhere alike.
  Voice(std::shared_ptr<const Buffer> buffer, bool loops, float pitch, float distance);
  ~Voice();
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;

  void start();
  void skip(float seconds);
  void pause();
  void setGain(float gain);
  void setPosition(vec3 position);
  bool isOver() const;

 private:
  std::shared_ptr<const Buffer> buffer_;
  unsigned id_ = 0;
};

}  // namespace engine::speaker
