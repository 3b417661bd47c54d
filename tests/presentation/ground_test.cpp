#include <gtest/gtest.h>

#include "ballplay/ball_information_holder.hpp"
#include "core/stadium_asset_bundles_handling.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/scene.hpp"
#include "fielding/player.hpp"
#include "match/player_data.hpp"
#include "new_match.hpp"
#include "presentation/ball_cameras.hpp"
#include "presentation/cam_manager.hpp"
#include "presentation/record_manager.hpp"
#include "presentation/stadium.hpp"
#include "teams/player_go_holder.hpp"

using engine::vec3;
namespace PlayerRole = Kova::Core::Common::PlayerRole;

namespace {

/// The scene of a match, as it is at the toss.
struct Ground : testing::Test {
  Ground() { startServices(); }
  void open(const StadiumInfo& stadium = {}) {
    newMatch(GameMode::tournament, Mode::FULLGAME, 2).SelectedStadiumInMatch = stadium;
    engine::openScene("GameScene");
    engine::runFrame();
  }
  ~Ground() override { Match::mmd->SelectedStadiumInMatch = {}; }
};

}  // namespace

TEST_F(Ground, ABallIsOverTheBoundaryOnceItHasLanded) {
  open();
  enum Holder { nobody, fielder, keeper };
  const struct {
    const char* what;
    vec3 from, to;
    Holder holder;
    bool over;
  } cases[] = {
      {"inside", {0, 0.5f, 70}, {0, 0.5f, 74}, nobody, false},
      {"rolls out", {0, 0.5f, 74}, {0, 0.5f, 76}, nobody, true},
      {"flies out", {0, 5, 74}, {0, 4, 76}, nobody, false},
      {"comes down outside", {0, 4, 78}, {0, 2.9f, 78.5f}, nobody, true},
      {"is carried out", {60, 1, 46}, {60, 1, 47}, fielder, false},
      {"is carried out by the keeper", {60, 1, 46}, {60, 1, 47}, keeper, true},
      {"meets the rope", {0, 0.05f, 74.8f}, {0, 0.05f, 75.02f}, nobody, true},
  };
  BallInformationHolder& ball = *BallInformationHolder::ballInfo;
  Player& man = *PlayerGOholder::pp->oppPlayers.front();
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    ball.lastPostionUpdate = c.from;
    ball.SetBallPostion(c.to);
    ball.isBallInFielderHand = c.holder != nobody;
    ball.fielderWhoHasBallInHand = c.holder == nobody ? nullptr : &man;
    man.data->SetPlayerRole(c.holder == keeper ? PlayerRole::wicketKeeper : PlayerRole::fielder);
    EXPECT_EQ(Stadium::instance->isInBoundary(ball.GetBallTransform()), c.over);
  }
}

TEST_F(Ground, AMissingStadiumIsReplacedInTheMatchAlone) {
  const auto far = std::make_shared<StadiumInfo>();
  far->id = "std_far_away";
  far->displayName = "Far Away";
  StadiumInfo::allStadiums[far->id] = far;
  open(*far);
  const StadiumInfo& played = Match::mmd->SelectedStadiumInMatch;
  EXPECT_TRUE(StadiumAssetBundlesHandling::isBuiltIn(played.id)) << played.id;
  EXPECT_EQ(played.displayName, StadiumInfo::GetStadiumFromKey(played.id)->displayName);
  EXPECT_EQ(far->id, "std_far_away");
  EXPECT_EQ(Stadium::instance->conditions.stadiumName.id, played.id);
  StadiumInfo::allStadiums.erase(far->id);
}

TEST_F(Ground, OneCameraShowsTheMatchAndPlayGoesOnFromTheReplaysView) {
  open();
  CamManager& cameras = *CamManager::cm;
  const auto live = [] {
    std::string names;
    for (const engine::Camera* camera : engine::Camera::allActive()) names += camera->object.name + " ";
    return names;
  };
  cameras.deactivateCutSceneCam(cameras.cutSceneCam);
  BeginningCamera::instance->Hide();
  ASSERT_EQ(live(), "gamePlayCam ");

  // A review: the umpire's camera gives way to the hawk-eye's, and both are gone after it.
  cameras.activateCutSceneCam(&cameras.umpireCam);
  cameras.activateCutSceneCam(&cameras.hawkEyeCam);
  cameras.deactivateCutSceneCam(&cameras.umpireCam);
  EXPECT_EQ(live(), "gamePlayCam ");

  cameras.replayCam.place({50, 6, -20}, engine::euler({10, 80, 0}));
  cameras.replayCam.component<engine::Camera>().fieldOfView = 4;
  RecordManager::Instance->isPlaying = true;
  engine::runFrame();
  RecordManager::Instance->isPlaying = false;
  EXPECT_EQ(cameras.gamePlayCam.position(), vec3(50, 6, -20));
  EXPECT_EQ(cameras.currentMainCamera->fieldOfView, 4);
}

TEST_F(Ground, AFocusedPlayerGetsAllHisLayersBack) {
  engine::Object& root = engine::currentScene().root();
  engine::Object &man = *new engine::Object("man", &root), &bat = *new engine::Object("bat", &man);
  man.layer = 2;
  bat.layer = 3;
  auto& focus = (new engine::Object("focus", &root))->add<FocusCam>();
  focus.SetFocused(&man);
  EXPECT_EQ(bat.layer, FocusCam::kFocusedLayer);
  focus.ResetFocus();
  EXPECT_EQ(man.layer * 10 + bat.layer, 23);
}
