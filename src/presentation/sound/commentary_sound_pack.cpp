#include "presentation/sound/commentary_sound_pack.hpp"

ENGINE_COMPONENT(CommentarySoundPack)

engine::Ref<CommentarySoundPack> CommentarySoundPack::instance;

void CommentarySoundPack::wake() {
  if (instance) return object.destroy();
  instance = this;
}
