#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"
#include "teams/player_info.hpp"

namespace engine {
class Animator;
}
class Player;
struct JerseyDefinition;
struct ModelDefination;

/// Dresses one cricketer: his face and kit, what his role wears, name and number, bats and ball in his hands.
///
/// Stands on the object of the `Player`, which has the figure's animator below it; all that is seen of him is made
/// here.
class PlayerRenderer : public engine::Component {
  // First, because all that follows is made on them.
  engine::Animator& figure = findFigure();
  engine::Object& body = *new engine::Object("body", &figureObject());

 public:
  using LookMap = Kova::Core::Common::PlayerInfo::LookMap;
  using Part = engine::SkinnedRenderer&;

  static constexpr float baseHeight = 70;
  static constexpr float baseChest = 42;
  static constexpr std::string_view testMatchBallTex = "ball_red", nightTestBallTex = "ball_pink",
                                    oneDayBallTex = "ball_white";

  // Body and kit. Those without a mesh get theirs with a look.
  Part hair = part(), face = part(), extendedNeck = part("body/neck");
  Part arms = part(), hands = part("body/hands");
  Part tshirtFS = part(), tshirtHS = part(), lower = part(), shoes = part("body/shoes");
  Part helmet = part("props/helmet"), hat = part("props/hat"), cap = part("props/cap");
  Part sunglasses = part("props/sunglasses"), legPads = part(), gloves = part();

  // The bats, and the objects that follow the hands and place the bats in them.
  engine::Object& batLeftHandParent = hand("batL");
  engine::Object& batRightHandParent = hand("batR");
  engine::Object& leftHandbat = prop("leftHandbat", "bat", batLeftHandParent);
  engine::Object& rightHandbat = prop("rightHandbat", "bat", batRightHandParent);
  /// Where a held ball sits in the right and in the left hand.
  engine::Object* const ballR = &hand("ballR");
  engine::Object* const ballL = &hand("ballL");
  engine::Object& demoBallInHand = prop("demoBallInHand", "ball", *ballR);

  /// The anthem's look is wanted.
  bool NALook = false;
  bool isFullSlevesEnabled = false;
  /// The role that he was dressed for last.
  std::string role;
  std::string pName;
  std::string pNumber;

  /// The setting "light" makes a model of few triangles.
  void configure(const engine::Attributes& attributes) override;

  /// Takes name and number from the profile.
  void GetPlayerComponent();
  /// Puts on a look; `CreateRole` then decides what of it shows. Without a jersey definition the kit is a neutral one.
  void CreateLook(std::shared_ptr<ModelDefination> md, const LookMap* config, std::shared_ptr<JerseyDefinition> jd);
  /// "Batsman0", "Runner1", "Bowler2", "fielder3", "wicketkeeper4" or "unAssigned".
  void CreateRole(std::string_view role, bool calledFromMenu);
  void SetupPlayerNameAndNumber(bool isFullSleevesEnabled);
  /// By the profile's height and chest. Batsmen and models of the menu keep the model's size, so that their clips fit.
  void SetupHeight(std::string_view forRole, bool calledfromMenu);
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
  void hideLowPoly() {}
  void ShowDemobatInHand() {}
  void hideDemoBatInHand() {}

 private:
  engine::Animator& findFigure() const;
  engine::Object& figureObject() const;
  engine::SkinnedRenderer& part(const char* mesh = nullptr);
  engine::Object& hand(const char* joint);
  static engine::Object& prop(const char* name, const char* mesh, engine::Object& hand);

  void wearLook(std::string_view forRole);
  void wearPadsAndGloves(bool isKeeping);
  /// Arms in sleeves, hands in gloves and hair under a helmet are not drawn: they would stick out.
  void leaveOutCovered();

  std::shared_ptr<ModelDefination> currentDefination;
  std::shared_ptr<JerseyDefinition> localJerseyDefination;
  const LookMap* localModelConfig = nullptr;
};
