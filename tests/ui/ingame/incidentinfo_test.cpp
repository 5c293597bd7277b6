#include "ui/ingame/incident/incidentinfo.h"

#include <gmock/gmock.h>

#include "city/district.h"
#include "city/location.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/screen.h"
#include "level/progressdata.h"
#include "staff/dispatcher.h"
#include "support/callgame.h"
#include "support/httpserver.h"
#include "ui/ingame/ingameui.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/command/unitselection.h"

namespace corvantis {
namespace {

struct IncidentPanel : testing::Test, CallGame {
  IncidentPanel() : CallGame("oswego", Screens::ALL) {
    StartQuietDuty();
    Install("c_a", Says("caller", "1", "where end") + Says("operator", "where", "here") +
                       Says("caller", "here", "more end", "Action(setlocation)") + Says("operator", "more", "1") +
                       Says("operator", "end", "", "Action(hangup)"));
    Wait(0.5);
  }
  ~IncidentPanel() { EXPECT_THAT(errors, testing::IsEmpty()); }

  static IncidentInfo& Info() { return *IncidentInfo::instance; }
  void ClickSoon(const std::string& name) { Wait(0.3), Click(name); }
  std::shared_ptr<Conversation> TakeCall() {
    const auto call = Ring({"c_a"});
    ClickSoon("newCallButton");
    Listen();
    return call;
  }
};

TEST_F(IncidentPanel, ACallIsAnsweredByClicksAndHoldsThePanel) {
  Scene& other = *Spawn("rep_fall").scenes.at(0);
  const auto call = TakeCall();
  other.OnClick({.showInfoPanel = true});
  Info().ScrollOut();
  EXPECT_FALSE(Info().ShownScene());
  EXPECT_TRUE(other.spoted);
  Frames(2);
  const auto isEnabled = [this](const char* tab) { return Shown(tab).Get<engine::Toggle>()->IsInteractable(); };
  EXPECT_FALSE(isEnabled("detailsTab") || isEnabled("onsiteTab"));
  ClickSoon("foldButton");
  ClickSoon("returnToCallButton");
  ClickSoon("answer");
  Listen();
  Frames(1);
  EXPECT_EQ(Info().ShownScene()->incidentScene, call->incidentScene);
  EXPECT_FALSE(isEnabled("detailsTab")) << "it would hide the answers";
  Click("answer#2");
  Listen();
  EXPECT_THAT(Transcript(*call), testing::ElementsAre("1", "where", "here", "end"));
  EXPECT_TRUE(Shows("callReport"));
}

TEST_F(IncidentPanel, ACallThatIsOverCanStillBeRead) {
  const auto call = TakeCall();
  ClickSoon("endCallButton");
  call->isLocationSet = true;
  Info().ScrollOut();
  Info().ShowUnspawnedCallInfo(call);
  Frames(2);
  EXPECT_TRUE(Shows("transcript"));
}

TEST_F(IncidentPanel, LargerScreensStillShowWhatTheCallerSaidLast) {
  std::string talk = Says("caller", "15", "yes no") + Says("operator", "yes", "") + Says("operator", "no", "");
  for (int i = 1; i < 15; ++i) talk += Says(i % 2 ? "caller" : "operator", std::to_string(i), std::to_string(i + 1));
  Install("c_long", talk);
  Ring({"c_long"});
  ClickSoon("newCallButton");
  Listen();
  engine::Screen screen = engine::Screen::Current();
  screen.interfaceScale = 1.5f;
  engine::Screen::Set(screen);
  Frames(2);
  const auto& transcript = *Shown("transcript").Get<engine::ScrollView>();
  EXPECT_LT(transcript.Seen(engine::Axis::VERTICAL), 1);
  EXPECT_FLOAT_EQ(transcript.Part(engine::Axis::VERTICAL), 1);
}

TEST_F(IncidentPanel, ATalkThatIsFoldedAwayStaysSoWhateverComes) {
  const auto earlier = TakeCall();
  ClickSoon("endCallButton");
  TakeCall();
  ClickSoon("foldButton");
  Info().ShowUnspawnedCallInfo(earlier);
  EXPECT_FALSE(Info().IsShown());
  const auto call = Line().currentConv;
  Line().EndConversation();
  EXPECT_FALSE(Line().IsRollingConversation());
  const Scene* scene = Line().SetLocation(*call, false, SetLocationType::BTS_SEARCH);
  EXPECT_EQ(Info().ShownScene(), scene);
  EXPECT_FALSE(Info().IsShown());
}

TEST_F(IncidentPanel, WhatComesAndGoesLeavesTheOtherNoticesInPlace) {
  Level().progressData->dispatchersUnlocked = true;
  const Scene& unseen = *Spawn("rep_fall").scenes.at(0);
  Ring({"c_a"});
  Frames(2);
  const engine::Rect notice = PlaceOf("newIncidentButton"), toggle = PlaceOf("bossToggle");
  ClickSoon("newCallButton");
  Wait(0.25);
  EXPECT_EQ(PlaceOf("newIncidentButton"), notice);
  Click("newIncidentButton");
  EXPECT_FALSE(unseen.IsSelected()) << "the call keeps the panel";
  EXPECT_TRUE(unseen.spoted);
  Frames(2);
  EXPECT_FALSE(Shows("newIncidentButton"));
  EXPECT_EQ(PlaceOf("bossToggle"), toggle);
}

TEST_F(IncidentPanel, OtherScenesOfACallAreShownDuringItAndTheCallersReportAfterIt) {
  InstallFile("c_two",
              "<data><incident id='c_two'><scene id='car' properties='isCallerScene = True'><injured/></scene>"
              "<scene id='van' properties='isActive = False'><suspect/></scene><dialog>" +
                  Says("caller", "1", "go stay", "Action(setlocation)") + Says("operator", "go", "", "Action(hangup)") +
                  Says("operator", "stay", "1") + "</dialog></incident></data>");
  const auto call = PickUp({"c_two"});
  EXPECT_EQ(Info().ShownScene()->incidentScene, call->incidentScene);
  Scene& van = *call->callIncident->SpawnSceneById("van");
  van.OnClick({.showInfoPanel = true});
  EXPECT_EQ(Info().ShownScene(), &van);

  Answer("go");
  ClickSoon("incidentTitle");
  Scene& car = *Info().ShownScene();
  car.PlayerReacted();
  car.UpdateSceneType();
  application.console.Run("type Crash");
  Frames(2);
  Press(engine::keys::RETURN);
  EXPECT_EQ(car.incidentScene->name, "Crash");
  EXPECT_EQ(car.sceneType, SceneType::MEDICAL) << "a squad has found the injured";
}

TEST_F(IncidentPanel, AReportWrittenBeforeTheCallerIsFoundNamesTheScene) {
  const auto call = TakeCall();
  call->incidentScene->presetSceneType = SceneType::SEARCH;
  ClickSoon("endCallButton");
  Frames(2);
  const float ignore = PlaceOf("ignoreButton").x;
  ClickSoon("policeToggle");
  ClickSoon("fireToggle");
  ClickSoon("incidentTitle");
  application.console.Run("type Smoke");
  Frames(2);
  const Scene& scene = *Line().SetLocation(*call, false, SetLocationType::BTS_SEARCH);
  Press(engine::keys::RETURN);
  EXPECT_EQ(PlaceOf("ignoreButton").x, ignore);
  EXPECT_EQ(scene.incidentScene->name, "Smoke");
  EXPECT_EQ(scene.sceneType, SceneType::POLICE | SceneType::FIRE | SceneType::SEARCH) << "the form has no search";
  EXPECT_EQ(Info().ShownScene(), &scene);
}

TEST_F(IncidentPanel, WhoStillHurriesTheCallerAfterTheCallMeetsNeitherAButtonNorTheMap) {
  for (const bool isLocated : {false, true}) {
    TakeCall();
    if (isLocated) ClickSoon("answer"), Listen();
    Frames(2);
    const engine::Vector2 place = PlaceOf("skipButton").Center();
    ClickSoon("endCallButton");
    Frames(2);
    EXPECT_TRUE(PlaceOf("incidentInfo/panel").Contains(place)) << isLocated;
    for (const char* button : {"ignoreButton", "showOnMapButton"}) EXPECT_FALSE(PlaceOf(button).Contains(place));
  }
}

TEST_F(IncidentPanel, AnArrivalShowsTheStageUnlessSomebodyTypes) {
  for (const bool isTyping : {true, false}) {
    const auto call = TakeCall();
    ClickSoon("endCallButton");
    Scene& scene = *Line().SetLocation(*call, false, SetLocationType::BTS_SEARCH);
    scene.incidentScene->name = "Smoke";
    EXPECT_TRUE(scene.spoted) << "it is shown";
    ClickSoon(isTyping ? "incidentTitle" : "policeToggle");
    scene.PlayerReacted();
    EXPECT_EQ(Info().IsOnSiteViewEnable(), !isTyping);
    scene.incidentScene->Solve();
  }
}

TEST_F(IncidentPanel, ACallIsCalledAfterWhoeverBeginsUntilItIsOver) {
  const auto ofCaller = TakeCall();
  ofCaller->incidentScene->name = "Fire";
  EXPECT_TRUE(Shows("~Caller"));
  ClickSoon("endCallButton");
  Frames(1);
  EXPECT_TRUE(Shows("~Fire"));
  Install("c_b", Says("operator", "1", "here") + Says("caller", "here", "1 end") +
                     Says("operator", "end", "", "Action(hangup)"));
  PickUp({"c_b"});
  EXPECT_TRUE(Shows("~Emergency call"));
}

TEST_F(IncidentPanel, NotesOfAColleaguesCallAppearOnceItHasBeenHeard) {
  Install("c_op_a", Says("caller", "1", "more end", "Action(setlocation)") + Says("operator", "more", "1") +
                        Says("operator", "end", "", "Action(hangup)"));
  const auto call = Ring({"c_op_a"});
  ClickSoon("newCallButton");
  Listen();
  call->incidentScene->presetDescription = "It burns.";
  Frames(1);
  EXPECT_FALSE(Shows("callReport"));
  ClickSoon("endCallButton");
  Frames(1);
  EXPECT_EQ(Part<engine::TextField>(Info().Object(), "incidentDescription").GetText(), "It burns.");
}

TEST_F(IncidentPanel, IgnoringACallAsksFirstAndARatingIsKept) {
  Config::instance().devConfig.game->showCallsRating = true;
  const HttpServer server([](const auto&) { return HttpServer::Reply(); });
  Config::instance().devConfig.webService->viewStarsOnEndCallwwwRequestAdres = server.Address("/RateCall");
  TakeCall();
  ClickSoon("endCallButton");
  ClickSoon("star");
  ClickSoon("ignoreButton");
  EXPECT_TRUE(TimeController::Paused());
  ClickSoon("confirmationButton");
  EXPECT_FALSE(TimeController::Paused());
  EXPECT_EQ(Stats().opinion, -7);
  EXPECT_FALSE(Info().IsShown());
  EXPECT_THAT(Config::instance().playerConfig.idCallsRatingStars, testing::ElementsAre("c_a"));
  ASSERT_EQ(server.Requests().size(), 1u);
  EXPECT_THAT(server.Requests()[0].target, testing::StartsWith("/RateCall?rate=1&call=c_a&"));
}

TEST_F(IncidentPanel, AnIncidentTellsWhereItHasMovedAndIsIgnoredAtOnce) {
  const engine::Ref<Scene> scene = Spawn("rep_binfire").scenes.at(0);
  Info().ShowSceneInfo(*scene);
  Frames(2);
  EXPECT_EQ(TextOf("whereabouts"), scene->incidentScene->location->address);
  const std::string coordinates = TextOf("coordinates");
  scene->Object().SetPosition(scene->Position() + engine::Vector3{1, 0, 0});
  scene->incidentScene->location->address = "1 Other Street";
  Wait(0.3);
  EXPECT_EQ(TextOf("whereabouts"), "1 Other Street");
  EXPECT_NE(TextOf("coordinates"), coordinates);
  ClickSoon("ignoreButton");
  EXPECT_TRUE(scene->HasEnded());
  EXPECT_FALSE(Info().IsShown());
}

TEST_F(IncidentPanel, ItsReportShowsWhatWasWrittenLastAlsoWhenThatComesAgain) {
  const engine::Ref<Scene> scene = Spawn("rep_binfire").scenes.at(0);
  Info().ShowSceneInfo(*scene);
  for (const char* line : {"Squad 1 arrived.", "Squad 2 arrived.", "Squad 1 arrived."}) {
    scene->incidentScene->AddAarText(line);
    EXPECT_EQ(TextOf("lastAar"), line);
  }
}

TEST_F(IncidentPanel, ADistrictIsAPageOfItButNotDuringACall) {
  Level().progressData->dispatchersUnlocked = true;
  Level().dispatchers.push_back(Dispatcher::RandomDispatcher());
  Scene& scene = *Spawn("rep_fall").scenes.at(0);
  Spawn("rep_binfire");
  scene.OnClick({.showInfoPanel = true});
  District& district = *scene.MyDistrict();
  Info().ShowDistrictInfo(district, DistrictInfo::Page::SUMMARY);
  Frames(2);
  EXPECT_EQ(TextOf("incidentInfo/title"), district.DistrictName());
  EXPECT_EQ(TextOf("incidentNumber"), std::to_string(district.SceneCount()));
  EXPECT_FALSE(Shows("locationPanel") || Shows("ignoreButton"));
  EXPECT_TRUE(scene.IsSelected());
  scene.PlayerReacted();
  EXPECT_TRUE(Shows("districtPage"));
  for (const char* tab : {"dialogueTab", "onsiteTab", "detailsTab"})
    EXPECT_FALSE(Shown(tab).Get<engine::Toggle>()->IsInteractable()) << tab;
  ClickSoon("setDispatcherButton");
  EXPECT_THAT(TextOf("dispatcherList/occupation") + TextOf("dispatcherList/work"),
              testing::MatchesRegex("Dispatcher[0-9]+\\.0 orders a minute.*"));
  ClickSoon("dispatcherList/row");
  EXPECT_EQ(TextOf("dispatcherName"), Level().dispatchers.back()->FullName());
  TakeCall();
  Info().ShowDistrictInfo(district, DistrictInfo::Page::SUMMARY);
  EXPECT_FALSE(Shows("districtPage"));
}

TEST_F(IncidentPanel, NoticesSlideOutUntilACallIsAnswered) {
  Spawn("rep_fall");
  Frames(2);
  ClickSoon("showHideBot");
  Frames(2);
  EXPECT_FALSE(Shows("newIncidentButton"));
  EXPECT_FALSE(InGameUI::instance->AllPanelsIshide());
  engine::Screen::Set({.size = {540, 960}});
  ClickSoon("showHideBot");
  ClickSoon("showHideBot");
  EXPECT_TRUE(InGameUI::instance->AllPanelsIshide()) << "upright";
  Ring({"c_a"});
  ClickSoon("newCallButton");
  Frames(2);
  EXPECT_TRUE(Shows("newIncidentButton"));
}

TEST_F(IncidentPanel, TheOverviewOfTheDistrictsPausesAndLeavesThePlayersOwnPause) {
  Level().progressData->dispatchersUnlocked = true;
  for (const bool wasPaused : {false, true}) {
    if (wasPaused) TimeController::PauseGame();
    ClickSoon("bossToggle");
    EXPECT_TRUE(TimeController::Paused());
    ClickSoon("bossToggle");
    EXPECT_EQ(TimeController::Paused(), wasPaused);
  }
}

TEST_F(IncidentPanel, UnseenScenesAreShownOldestFirstAndThePanelFollowsThem) {
  Level().progressData->dispatchersUnlocked = true;
  Scene& first = *Spawn("rep_fall").scenes.at(0);
  Scene& second = *Spawn("rep_binfire").scenes.at(0);
  Frames(1);
  EXPECT_EQ(Shown("newIncidentButton").Find("count")->Get<engine::Text>()->GetText(), "New incidents: 2");
  ClickSoon("newIncidentButton");
  EXPECT_TRUE(first.IsSelected());
  EXPECT_TRUE(Shows("hint"));
  ClickSoon("newIncidentButton");
  EXPECT_FALSE(first.IsSelected() || Shows("newIncidentButton"));
  first.PlayerReacted();
  EXPECT_FALSE(Info().IsOnSiteViewEnable());
  second.PlayerReacted();
  EXPECT_TRUE(Info().IsOnSiteViewEnable());
  const float column = PlaceOf("incidentInfo").width;
  ClickSoon("widenButton");
  EXPECT_GT(PlaceOf("incidentInfo").width, 2 * column);
  EXPECT_TRUE(Shows("gap")) << "halves of the map's marks are seen beside it";
  Spawn("rep_burglary");
  Frames(2);
  const engine::Screen usual = engine::Screen::Current();
  for (const engine::Vector2Int size : {usual.size, {1920, 1059}, {1920, 1000}, {2560, 1080}}) {
    engine::Screen::Set({.size = size});
    Frames(3);
    for (const char* part : {"ignoreButton", "showOnMapButton", "OnsitePage/view", "OnsitePage/lists"})
      EXPECT_FALSE(PlaceOf("newIncidentButton").Overlaps(PlaceOf(part))) << "a notice lies on " << part;
    const engine::Rect panel = PlaceOf("incidentInfo"), other = PlaceOf("unitsList");
    const bool isCovered = Shows("gap") && PlaceOf("gap").x < panel.Right() && PlaceOf("gap").Right() >= other.x;
    EXPECT_NE(isCovered, other.x - panel.Right() > 150) << "half a mark is none: " << size.x << "x" << size.y;
    EXPECT_EQ(isCovered, !engine::CanPress("unitsButton")) << size.x << "x" << size.y;
  }
  engine::Screen::Set(usual);
  Frames(3);
  EXPECT_FALSE(Shows("bossToggle")) << "the map's";
  ClickSoon("detailsTab");
  EXPECT_EQ(PlaceOf("incidentInfo").width, column);
  EXPECT_FALSE(Shows("gap"));
  Frames(1);
  EXPECT_TRUE(Shows("bossToggle"));
  second.incidentScene->Solve();
  EXPECT_FALSE(Info().IsShown());
}

}  // namespace
}  // namespace corvantis
