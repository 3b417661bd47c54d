#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"
#include "teams/player_info.hpp"

class Player;
struct JerseyDefinition;
struct ModelDefination;

/// Dresses one cricketer: his face and kit, what his role wears, name and number, bats and ball in his hands.
///
/// Stands on the object of the `Player`; the figure's animator is on that object or below it. Makes the parts of the
/// body itself.
class PlayerRenderer : public engine::Component {
 public:
  using LookMap = Kova::Core::Common::PlayerInfo::LookMap;
  using Part = engine::Ref<engine::SkinnedRenderer>;

  static constexpr float baseHeight = 70;
  static constexpr float baseChest = 42;

  // Body and kit.
  Part hair, face, extendedNeck, arms, hands, legPads, gloves, shoes, tshirtFS, tshirtHS, lower, helmet, hat,
      sunglasses, cap;
  // In his hands. The parents follow the hands and place the bats in them.
  engine::Ref<engine::Object> leftHandbat, rightHandbat;
  engine::Ref<engine::Object> batLeftHandParent, batRightHandParent;
  /// Where a held ball sits in the right and in the left hand.
  engine::Ref<engine::Object> ballR, ballL;
  engine::Ref<engine::Object> demoBallInHand;

  /// The anthem's look is wanted.
  bool NALook = false;
  /// The role that he was dressed for last.
  std::string role;
  std::string pName;
  std::string pNumber;

  void GetPlayerComponent();
  /// Puts on a look; `CreateRole` then decides what of it shows.
  void CreateLook(std::shared_ptr<ModelDefination> md, const LookMap* config, const LookMap* jerseyConfig,
                  std::shared_ptr<JerseyDefinition> jd);
  /// "Batsman0", "Runner1", "Bowler2", "fielder3", "wicketkeeper4" or "unAssigned".
  void CreateRole(std::string_view role, bool calledFromMenu);
  void refreshModel();
  void NationalAnthemLook();
  /// Takes off the look, so that nothing holds on to it any more.
  void deRefrenceLook();

  static bool ShouldEnableGlasses();
  void HandleHelmetVisibility(bool show);
  void HandleHandsVisibility(bool show);
  void HideProps();
  void hideHighPoly();

  void ShowDemoBallInHand(engine::Object& ballParent);
  void hideDemoBallInHand();
  engine::vec3 DemoBallPosition() const;

  void SetBatParentAndTransform(bool setBatInLeftHand, engine::vec3 position, engine::quat rotation);
  /// A right-hander's bat hangs in his left hand.
  void SetDefaultBatPosRot();
  void ResetBat();
  void HideBat();

  // Without effect.
  void UpdateNormals(bool /*enableNormalMap*/, bool /*isNaRunning*/) {}
  void ShowDemobatInHand() {}
  void hideDemoBatInHand() {}

 private:
  void wake() override;
  void SetupPlayerNameAndNumber(bool isFullSleevesEnabled);
  void SetupHeight(bool naturalSize);

  std::shared_ptr<ModelDefination> currentDefination;
  std::shared_ptr<JerseyDefinition> localJerseyDefination;
  const LookMap* localModelConfig = nullptr;
  engine::Ref<Player> player;
};
