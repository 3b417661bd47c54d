#include "multiplayer/mp_manager.hpp"

#include "multiplayer/network_peer.hpp"

namespace Kova::Multiplayer {

MpManager::MpManager() : match_(std::make_unique<NetworkPeer>(*this)) {
  instance = this;
  Peer::meet(match_.get());
}

MpManager::~MpManager() {
  Peer::meet(nullptr);
  instance = nullptr;
}

}  // namespace Kova::Multiplayer
