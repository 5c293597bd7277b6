/*
 * Tests the 3D room behind the main menu and the cutscenes played in a running game. The room
 * tests share a fixture that starts the game, waits for the menu and builds the room from its
 * layout; they then click, point and let time pass, and look at which camera is live or which
 * parts are active. The waits matter, because camera moves, zoom and patrols need game time to get
 * anywhere. The cutscene tests enter a built-in city instead and drive the shipped scenes through
 * their shared instance.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "engine/files/file.h"
#include "engine/graphics/drawlist.h"
#include "engine/space/solid.h"
#include "engine/space/virtualcamera.h"
#include "engine/ui/layout/layouts.h"
#include "engine/view/cameraview.h"
#include "game/gamemanager.h"
#include "scenarios/dutystory.h"
#include "support/logrecord.h"
#include "support/startedgame.h"
#include "ui/cinema/cutscenes.h"
#include "ui/room/globe/globeclicker.h"
#include "ui/room/globe/mainmenubigscreencamera.h"
#include "ui/room/globe/menuearth.h"
#include "ui/room/menu/demounit.h"
#include "ui/room/menu/menuroom.h"
#include "ui/room/props/cityshowanimation.h"
#include "ui/room/props/menuunitlabel.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using engine::Vector3;

// Without a window the menu has no room, so the test builds it.
struct RoomInMenu : testing::Test, StartedGame {
  // The menu button has to be there before the room is built, and the check that no instance
  // exists yet makes sure the tests look at this room and no other. Two frames then pass before a
  // test touches its parts.
  RoomInMenu() {
    WaitFor("freeGameBtn");
    EXPECT_FALSE(MenuRoom::instance);
    room = engine::Layouts::Current().Build("MenuRoom");
    Frames(2);
  }
  std::string LiveShot() const { return engine::VirtualCamera::Live(*room)->Object().name; }
  float Zoom() const { return MenuEarth::instance->Clicker().ZoomLevel(); }

  engine::SceneObject* room;
};

TEST_F(RoomInMenu, TheCameraGoesToTheScreenAndComesBackByTheTrack) {
  Click("freeGameBtn");
  // After 0.3 seconds the camera is still under way, so Back returns it to idleCamera at once.
  // After the 2 seconds further down it has arrived at screenCamera, and Back leads over
  // trackCamera first.
  Wait(0.3);
  Click("backButton");
  EXPECT_EQ(LiveShot(), "idleCamera") << "from half-way it goes straight back";
  Click("freeGameBtn");
  Wait(2);
  EXPECT_EQ(LiveShot(), "screenCamera");
  EXPECT_TRUE(Part(*room, "globeCamera").IsActive());
  Click("backButton");
  EXPECT_EQ(LiveShot(), "trackCamera");
  Wait(3);
  EXPECT_EQ(LiveShot(), "idleCamera");
  EXPECT_FALSE(Part(*room, "globeCamera").IsActive());
}

TEST_F(RoomInMenu, TheCameraGoesAroundTheDesks) {
  // From this place the way to the screen isn't direct: safeCamera goes live first, and
  // screenCamera has taken over two seconds later.
  Part(*room, "roomCamera").SetPosition({0, 0.2f, 8});
  MenuRoom::instance->Show(MenuView::GLOBE);
  EXPECT_EQ(LiveShot(), "safeCamera");
  Wait(2);
  EXPECT_EQ(LiveShot(), "screenCamera");
}

TEST_F(RoomInMenu, TheGlobeShowsTheCityUnderThePointerAndTheDistrictsHideTheRoom) {
  // Taken before the globe is touched, to compare with after ResetClicker.
  const engine::Quaternion tilt = Part(*room, "latTransform").LocalRotation();
  Click("playBtn");
  WaitFor("Aachen");
  PointAt("Aachen");
  Wait(6);
  const engine::SceneObject& marker = Part(*room, "cityLightScaler");
  EXPECT_TRUE(marker.IsActive());
  EXPECT_LT(Distance(marker.Position(), Vector3{0, 0, -1}), 0.02f);
  // Angles are read from 0 to 360, so a tilt of -50.8 degrees appears as 309.2. That is Aachen's
  // latitude, which turns the city to the front, where the marker stands at z = -1.
  EXPECT_NEAR(Part(*room, "latTransform").Rotation().EulerAngles().x, 360 - 50.8, 1);
  EXPECT_EQ(Zoom(), 1);

  PointAt("backButton");
  // Marker and zoom end at different times: 0.4 seconds after the pointer has left the city the
  // marker is off but the zoom still 1, and 1.5 seconds later the zoom is 0 too.
  Wait(0.4);
  EXPECT_FALSE(marker.IsActive());
  EXPECT_EQ(Zoom(), 1) << "the pointer may be on its way to the next city";
  Wait(1.5);
  EXPECT_EQ(Zoom(), 0);

  MenuEarth::instance->Clicker().UpdateZoom(1);
  MenuEarth::instance->Clicker().ResetClicker();
  EXPECT_EQ(Zoom(), 0);
  EXPECT_EQ(Part(*room, "latTransform").LocalRotation(), tilt);
  MenuEarth::instance->SetDoNothingState();
  // Once SetDoNothingState is called the globe must stand still, so 0.2 seconds later the rotation
  // has to be exactly the same.
  const engine::Quaternion spin = Part(*room, "lonTransform").LocalRotation();
  Wait(0.2);
  EXPECT_EQ(Part(*room, "lonTransform").LocalRotation(), spin);
  auto& filming = Part<MainMenuBigscreenCamera>(*room, "globeCamera");
  filming.Reset();
  // The position after a first Reset is the reference. SetShot may move the camera away from it,
  // but the next Reset has to bring it back exactly.
  const Vector3 start = filming.Object().LocalPosition();
  filming.SetShot({1, 2, 3});
  filming.Reset();
  EXPECT_EQ(filming.Object().LocalPosition(), start);

  const auto& camera = Part<engine::CameraView>(*room, "roomCamera");
  // Opening the city's districts switches the room's camera off, and Escape makes the same camera
  // the main one again.
  Click("Aachen");
  EXPECT_FALSE(camera.IsEnabled());
  Press(engine::keys::ESCAPE);
  EXPECT_EQ(engine::CameraView::Main(), &camera);
}

TEST_F(RoomInMenu, DemoUnitsPatrol) {
  std::vector<DemoUnit*> units;
  // Asks up to 600 times with a frame after each try, since the units needn't be there as soon as
  // the room is built. The loop ends early once some are found.
  for (int tries = 0; tries < 600 && units.empty(); ++tries, Frames(1)) units = room->GetAllInChildren<DemoUnit>();
  ASSERT_THAT(units, testing::SizeIs(15));
  std::map<DemoUnit*, Vector3> starts;
  for (DemoUnit* unit : units) starts[unit] = unit->Executer().Position();
  Wait(9);
  // Two of the fifteen may be standing just where they began after nine seconds, as a patrol can
  // pass its start again.
  EXPECT_GE(std::ranges::count_if(units, [&](DemoUnit* unit) { return unit->Executer().Position() != starts[unit]; }),
            13);
}

TEST_F(RoomInMenu, TheModelCityRisesWithinItsRadiusOnceStarted) {
  auto& city = Part<CityShowAnimation>(*room, "modelCity");
  city.radius = 0.4f;
  city.StartAnimation();
  // With startIt off no house may show, however near it is. With it on, those closer to the centre
  // than 0.4 do and the others stay hidden.
  for (const bool started : {false, true}) {
    city.startIt = started;
    Wait(0.3);
    for (const auto& house : Part(*room, "houses").Children())
      EXPECT_EQ(house->IsActive(), started && house->LocalPosition().Length() < 0.4f);
  }
}

TEST_F(RoomInMenu, PeopleWearWhatTheirServiceDoesAndKeepTheirOwnLooks) {
  engine::SceneObject& person = *Part(*room, "operators").Children().front();
  const std::pair<const char*, bool> parts[] = {
      {"policeShirt", true}, {"shortHair", true}, {"headset", true}, {"medicShirt", false}, {"longHair", false}};
  for (const auto& [part, worn] : parts) EXPECT_EQ(Part(person, part).IsActive(), worn) << part;
  std::map<std::string, std::set<uint32_t>> colors;
  // Colours are packed into integers so that a set can hold them: two solids of one tag in the
  // same colour leave one entry. A tag that no solid has gives an empty set and fails the check
  // for 1 as well.
  for (const engine::Solid* solid : person.GetAllInChildren<engine::Solid>())
    colors[solid->Object().tag].insert(engine::DrawList::Pack(solid->color));
  for (const char* tag : {"shirt", "trousers", "skin", "hair"}) EXPECT_EQ(colors[tag].size(), 1) << tag;
}

TEST(VoiceBars, ABurstEndsAtTheEdgeAndAtTheCeiling) {
  std::vector<float> heights(8, 1);
  heights[1] = 10;
  // The burst is centred on the first bar, so there is nothing to its left to raise. The second
  // bar, already at 10, stops at 20, and the effect fades through 13.1, 9.8 and 5.6 until the last
  // three bars keep their 1.
  MenuUnitLabel::Burst(heights, 0);
  EXPECT_THAT(heights, testing::Pointwise(testing::FloatNear(0.1f), {16.f, 20.f, 13.1f, 9.8f, 5.6f, 1.f, 1.f, 1.f}));
}

TEST_F(RoomInMenu, ACameraMatchesTheZoomOfAnother) {
  // The pair gets a layout folder of its own with an empty style sheet, so it is built apart from
  // the game's layouts.
  engine::WriteFile(folder.Path() / "layouts/styles.xml", "<styles/>");
  engine::WriteFile(folder.Path() / "layouts/Pair.xml", R"(<Place><CameraView name="first" fieldOfView="25"/>
      <CameraView name="second" MatchZoom.cameraToMatchZoom="first"/></Place>)");
  engine::SceneObject& pair = *engine::Layouts(folder.Path() / "layouts").Build("Pair");
  Frames(1);
  EXPECT_EQ(Part<engine::CameraView>(pair, "second").Lens().fieldOfView, 25);
}

TEST(ShippedCutscenes, WaitForAFilmThatRuns) {
  StartedGame game;
  StartInBuiltinCity("oswego");
  game.EnterGame();
  Screening& films = GameManager::instance->story->films;
  films = {};  // so that no player ends it
  // The empty handler takes the request and does nothing with it, so the film goes on until End is
  // called below.
  films.Requested.Add(GameManager::instance.Get(), [](const std::string&) {});
  films.Play("intro");
  // Asked for while the film runs, the cutscene is held back: five frames later it still isn't
  // running, and one frame after the film's end it is.
  Cutscenes::instance->RunCutscene("cutscene_walkin", {}, true);
  game.Frames(5);
  EXPECT_FALSE(Cutscenes::IsCutsceneRunning());
  films.End();
  game.Frames(1);
  EXPECT_TRUE(Cutscenes::IsCutsceneRunning());
}

TEST(ShippedCutscenes, FindAllThatTheyMoveAndCanBeSkipped) {
  StartedGame game;
  StartInBuiltinCity("oswego");
  game.EnterGame();
  // Created after the game is entered, so that it covers the time in which the cutscenes play.
  const LogRecord log;
  for (const std::string name :
       {"walkin", "walkin_2", "walkin_short", "planecrash", "earthquake", "blackout", "dance", "newyear", "endgame"}) {
    Cutscenes::instance->RunCutscene("cutscene_" + name, {}, true);
    game.Frames(3);
    EXPECT_TRUE(Cutscenes::IsCutsceneRunning()) << name;
    // Three frames are given to start and two to end, so each scene is over before the next one is
    // asked for.
    game.Press(engine::keys::ESCAPE);
    game.Frames(2);
    EXPECT_FALSE(Cutscenes::IsCutsceneRunning()) << name;
  }
  // An empty log passes too, since Each holds for a container without elements.
  EXPECT_THAT(log.lines, testing::Each(testing::Not(testing::ContainsRegex("sequence|[.]xml"))));
}

}  // namespace
}  // namespace corvantis
