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

/// Dresses one cricketer: face and kit, the gear for his role, name and number, and the bats and ball in his hands.
///
/// It belongs on the object of the `Player`, which has the figure with its animator below it. All visible parts are
/// created here.
class PlayerRenderer : public engine::Component {
  // These two must come first: the members below are created on them.
  engine::Animator& figure = findFigure();
  engine::Object& body = *new engine::Object("body", &figureObject());

 public:
  using LookMap = Kova::Core::Common::PlayerInfo::LookMap;
  using Part = engine::SkinnedRenderer&;

  static constexpr float baseHeight = 70;
  static constexpr float baseChest = 42;
  static constexpr std::string_view testMatchBallTex = "ball_red", nightTestBallTex = "ball_pink",
                                    oneDayBallTex = "ball_white";

  // Body and kit. A part without a mesh gets one from the look.
  Part hair = part(), face = part();
  Part arms = part(), hands = part("body/hands");
  Part tshirtFS = part(), tshirtHS = part(), lower = part(), shoes = part("body/shoes");
  Part helmet = part("props/helmet"), hat = part("props/hat"), cap = part("props/cap");
  Part sunglasses = part("props/sunglasses"), legPads = part(), gloves = part();

  // The bats, and the objects that follow the hands and place the bats in them.
  engine::Object& batLeftHandParent = hand("batL");
  engine::Object& batRightHandParent = hand("batR");
  engine::Object& leftHandbat = prop("leftHandbat", "bat", batLeftHandParent);
  engine::Object& rightHandbat = prop("rightHandbat", "bat", batRightHandParent);
  /// The place of a ball in the right and in the left hand.
  engine::Object* const ballR = &hand("ballR");
  engine::Object* const ballL = &hand("ballL");
  engine::Object& demoBallInHand = prop("demoBallInHand", "ball", *ballR);

  /// True while the cricketer must look as during the national anthem, without gear.
  bool NALook = false;
  bool isFullSlevesEnabled = false;
  /// The role that the cricketer was dressed for last.
  std::string role;
  std::string pName;
  std::string pNumber;

  /// Reads the setting "light", which makes a model of few triangles.
  void configure(const engine::Attributes& attributes) override;

  /// Reads name and number from the profile of the `Player`, if there is one on this object.
  void GetPlayerComponent();
  /// Takes the name and number of a man. `CreateLook` then writes them on his shirt.
  void nameAfter(const Kova::Core::Common::PlayerInfo& man);
  /// Sets the look; `CreateRole` then decides which parts of it are visible. Without `jd` the kit is a neutral one.
  void CreateLook(std::shared_ptr<ModelDefination> md, const LookMap* config, std::shared_ptr<JerseyDefinition> jd);
  /// Dresses the cricketer for a role: "Batsman0", "Runner1", "Bowler2", "fielder3", "wicketkeeper4" or "unAssigned".
  void CreateRole(std::string_view role, bool calledFromMenu);
  void SetupPlayerNameAndNumber(bool isFullSleevesEnabled);
  /// Scales the model to the height and chest of the profile. For the rules, batsmen and models in the menu keep the
  /// normal size, because their animations only fit that. Pictures show each man in his own height.
  void SetupHeight(std::string_view forRole, bool calledfromMenu);
  void refreshModel();
  void NationalAnthemLook();
  /// Releases the meshes and materials of the look, so that they can be unloaded.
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
  /// Puts the bat where it hangs by default: in the left hand of a right-hander.
  void SetDefaultBatPosRot();
  void ResetBat();
  void HideBat();

  // These do nothing.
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
  /// Hides what is covered and would stick out: arms in sleeves, hands in gloves and hair under a helmet.
  void leaveOutCovered();

  std::shared_ptr<ModelDefination> currentDefination;
  std::shared_ptr<JerseyDefinition> localJerseyDefination;
  const LookMap* localModelConfig = nullptr;
  // Against the usual size: how tall pictures show him, and the size that rules give him.
  float tall = 1;
  engine::vec3 ruledSize{1};
};
