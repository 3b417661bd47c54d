#pragma once

#include "ballplay/ball_delivery.hpp"
#include "ballplay/stroke.hpp"
#include "match/peer.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

class MpManager;

/// The other device behind a session: puts what the match says into messages, and what arrives into its answers.
class NetworkPeer final : public Peer, public engine::Target {
 public:
  explicit NetworkPeer(MpManager& session);

  bool isThere() const override { return true; }
  bool isBot() const override;
  std::string_view botLevel() const override;
  bool isFriend() const override;
  bool isOnline() const override;
  bool hasForfeited() const override;
  int number() const override;
  Person person(int number) const override;
  std::string ping() const override;
  engine::Random& draws(engine::Random& own) override;

  void tellCutScene(const CutScene& scene, CutSceneStatus status) override;
  void tellToss(const Toss& ours) override;
  Toss toss() const override { return toss_; }
  void limitTime(float seconds, std::function<void()> whenOver) override;
  void limitStep(float seconds, std::function<void()> whenOver) override;
  void endTimeLimit() override;

  void tellField(bool isBeingSet) override;
  void tellBowlersStep(BowlersStep step, const std::string& text) override;
  void tellDelivery(const Core::BowlingSystem::BallDeliveryOutcome& delivery) override;
  const Core::BowlingSystem::BallDeliveryOutcome* delivery() const override {
    return delivery_ ? &*delivery_ : nullptr;
  }
  bool mayRunUp() const override;
  void tellStroke(const Stroke& stroke) override;
  const Stroke* stroke() const override { return stroke_ ? &*stroke_ : nullptr; }

  void tellForfeit() override;
  void leave(int result, std::string_view reason) override;
  void sceneOpens(std::string_view scene) override;

 private:
  void hear(const std::string& text, MpState about);

  MpManager& session_;
  Toss toss_;
  // Of the current ball.
  std::optional<Core::BowlingSystem::BallDeliveryOutcome> delivery_;
  bool isDeliveryAccepted_ = false;
  std::optional<Stroke> stroke_;
};

}  // namespace Kova::Multiplayer
