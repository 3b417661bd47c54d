#include "presentation/sound/commentary_sound_pack.hpp"

ENGINE_COMPONENT(CommentarySoundPack)

void CommentarySoundPack::wake() {
  if (instance != this) return object.destroy();
}
