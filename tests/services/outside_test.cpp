// What may leave the machine: only where a server is named.
#include <gmock/gmock.h>

#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "engine/graphics/picturefile.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/graphics/image.h"
#include "flow/reports/errordata.h"
#include "flow/reports/recentlog.h"
#include "services/analytics/analytics.h"
#include "services/launcher/launchersettings.h"
#include "services/version.h"
#include "support/callgame.h"
#include "support/httpserver.h"
#include "support/logrecord.h"
#include "ui/menus/launcher/launcher.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Reply = HttpServer::Reply;

// Hands out the shared configuration by reference, so a test names a server by assigning to it.
WebServiceConfig& Servers() { return *Config::instance().devConfig.webService; }

// Records each event as category|action|label|value. The handler captures this, so the object must
// stay where it was built.
struct Tracked : engine::Subscriber {
  Tracked() {
    Analytics::LogEvent.Add(this, [this](const Analytics::Event& one) {
      events.push_back(engine::Format("{0}|{1}|{2}|{3}", one.category, one.action, one.label, one.value));
    });
  }
  std::vector<std::string> events;
};

TEST(Analytics, ADutyTellsItsCountersItsResultAndWhereThePlayerLeft) {
  CallGame game;
  Tracked tracked;
  game.StartQuietDuty();
  game.PlayFor(60);
  // The call is left unanswered, so it is still ringing when the player quits and its name becomes
  // the place where he left.
  game.Ring({"c_cellar_stairs"});
  game.application.Quitting();
  EXPECT_EQ(tracked.events.back(), "Alpha - Exit game|Duty1|Duty/c_cellar_stairs|0");

  game.Game().EndDuty(true);
  // Ending the duty closes the ringing call as if nobody had picked it up in time.
  EXPECT_THAT(tracked.events, Contains("DIALOGUE_c_cellar_stairs|ENDED|ENDED WITH PICKUP TIMEOUT|0"));
  EXPECT_THAT(tracked.events, Contains("Duty result|Duty1|Oswego|0"));
  EXPECT_THAT(tracked.events, Contains(engine::Format("DutyEndStat-freegame|money|dn1|{0}", game.Level().money)));
  // The money is filed under dn1 for the first duty, whereas the search counter below starts at
  // dn0.
  const std::string searches = "debugCountHowManyTimeStartSearchAstar|DutyNumber|";
  EXPECT_THAT(tracked.events, Contains(testing::StartsWith(searches + "dn0|")));
  EXPECT_THAT(tracked.events, Not(Contains(searches + "dn0|0")));
  game.Game().EndDuty(true);
  // The first duty reported a count other than 0 under dn0. A 0 under dn1 shows that the counter
  // starts over with each duty.
  EXPECT_THAT(tracked.events, Contains(searches + "dn1|0"));
  ReturnToMenu();
  EXPECT_EQ(tracked.events.back(), "Alpha - Exit to menu|Duty2|Summary_GAMEOVER|0");
}

TEST(Analytics, WhoQuitsInTheSummaryHasLeftThere) {
  CallGame game;
  Tracked tracked;
  game.StartQuietDuty();
  game.Game().EndDuty(false);
  game.application.Quitting();
  // EndDuty(false) leads to the regular summary; the test above passes true and gets GAMEOVER.
  EXPECT_THAT(tracked.events, Contains("Alpha - Exit game|Duty1|Summary_REGULAR|0"));
}

TEST(Analytics, OnlyWhatHappensWhileAServerIsNamedIsSent) {
  const HttpServer server([](const auto&) { return Reply(); });
  StartedGame game({}, Screens::NONE);
  const LogRecord log;
  // No server is named yet, so this event goes to the log and must not be sent later, once there
  // is one.
  Analytics::LogEvent({"Kept", "here"});
  Servers().analyticsServer = server.Address("");
  Analytics::LogEvent({"Chosen city", "A&B", "", 3});
  Analytics::LogScreen("x");
  game.Wait(3);
  // The event and the screen share one request, a line each.
  ASSERT_EQ(server.Requests().size(), 1u);
  EXPECT_EQ(server.Requests()[0].target, "/collect?version=1.2ad");
  // Blanks and ampersands are percent-encoded, since a raw & would end the field early. An empty
  // label is sent as an empty field.
  EXPECT_EQ(server.Requests()[0].body, "event=Chosen%20city&action=A%26B&label=&value=3\nscreen=x\n");
  EXPECT_THAT(log.lines, Contains(HasSubstr("event=Kept")));
}

TEST(Analytics, WhatIsStillQueuedIsSentOnLeaving) {
  // Declared outside the block so that it still answers while the game is being destroyed.
  const HttpServer server([](const auto&) { return Reply(); });
  {
    StartedGame game({}, Screens::NONE);
    Servers().analyticsServer = server.Address("");
    // No frame is played after this, so only the end of the game can send what is queued.
    Analytics::LogEvent({"Last", "words"});
  }
  ASSERT_EQ(server.Requests().size(), 1u);
  EXPECT_THAT(server.Requests()[0].body, HasSubstr("event=Last"));
}

TEST(Version, IsMadeOfTheBuildsDateAndNumber) {
  const auto version = [](std::string time) {
    return BuildManifest{.buildNumber = "123", .buildStartTime = std::move(time)}.FullVersion();
  };
  // Both ways of writing the time give the same version; in the second the month comes before the
  // day. A time that cannot be read becomes six zeros.
  EXPECT_EQ(version("2021-03-05T10:00:00Z"), "v0.210305.123a-cb");
  EXPECT_EQ(version("3/5/2021 10:00:00 AM"), "v0.210305.123a-cb");
  EXPECT_EQ(version("lately"), "v0.000000.123a-cb");
}

struct BugReport : testing::Test, DutyGame {
  BugReport() : DutyGame("oswego", Screens::ALL) {}

  // Goes the way of a player: menu, form, text field. The last frame lets the form take up the
  // typed words.
  void Write(const std::string& words) {
    Press(engine::keys::ESCAPE);
    Click("reportBugBtn");
    Click("problemDescription");
    application.input.EnterText(words);
    Frames(1);
  }
  void Send() {
    Click("sendButton");
    Frames(3);
  }
};

TEST_F(BugReport, WithoutAServerItIsWrittenAndTheFormSaysWhere) {
  // Fills the log to its limit, so the warning that follows pushes out an older line.
  for (size_t line = 0; line < RecentLog::MOST_LINES; ++line) engine::Log("filler");
  engine::LogWarning("the last thing");
  Write("It broke");
  Press(engine::keys::ESCAPE);
  // The preview shows the log but not the list of mods, which is nevertheless part of the report
  // that gets written.
  EXPECT_THAT(TextOf("contents"),
              testing::AllOf(HasSubstr("Warning: the last thing"), Not(HasSubstr("installedMods"))));
  Send();
  const auto file = folder.Path() / "BugReports/report1.json";
  EXPECT_THAT(TextOf("outcome"), HasSubstr(file.string()));
  const auto report = Serializer::ParseJsonFast<ErrorData>(engine::ReadFile(file));
  EXPECT_EQ(report->userDescription, "It broke");
  EXPECT_THAT(report->lastSave, HasSubstr("Oswego"));
  // One line more than the limit: the one in front says how many were missed.
  ASSERT_EQ(report->log.size(), RecentLog::MOST_LINES + 1);
  EXPECT_THAT(report->log.front().condition, HasSubstr("overflow - missed"));
  EXPECT_THAT(report->log, Contains(testing::Field(&ReportedLine::condition, "the last thing")));
  EXPECT_EQ(report->systemData.entries.back().name, "installedMods");
  EXPECT_THAT(ErrorData::Gather(engine::Picture(5, 3)).screenshot, testing::StartsWith("/9j/"));
}

TEST_F(BugReport, AFailedSendKeepsTheFormAndItsWords) {
  int asked = 0;
  // The first request is answered with 500 and later ones with 200, so the same form fails once
  // and then succeeds.
  const HttpServer server([&](const auto&) { return Reply{.status = ++asked == 1 ? 500 : 200}; });
  Servers().bugReportServer = server.Address("/report");
  Write("It broke");
  Send();
  EXPECT_THAT(TextOf("outcome"), HasSubstr("try again"));
  Send();
  EXPECT_FALSE(Shows("sendButton"));
  ASSERT_EQ(server.Requests().size(), 2u);
  EXPECT_THAT(server.Requests()[1].headers, HasSubstr("application/json"));
  EXPECT_EQ(Serializer::ParseJsonFast<ErrorData>(server.Requests()[1].body)->userDescription, "It broke");
  // With a server named nothing is written to disk, not even after the failed attempt.
  EXPECT_FALSE(std::filesystem::exists(folder.Path() / "BugReports"));
}

TEST(OtherGames, TheListIsFetchedWithoutWhatIsUnsafeOrMissing) {
  const std::vector<uint8_t> picture = engine::EncodeJpeg(engine::Picture(46, 21));
  // Atomic because the server's handler reads it while the test changes it.
  std::atomic<bool> hasAll = false;
  const HttpServer server([&](const HttpServer::Request& request) {
    // The picture of game 3 is there from the start, that of game 2 only after hasAll is set;
    // other pictures get 404.
    if (request.target == "/steam/apps/3/header.jpg" || (request.target == "/steam/apps/2/header.jpg" && hasAll))
      return Reply{.body = {picture.begin(), picture.end()}};
    if (request.target != "/launcher/CorvantisMobDemo.json") return Reply{.status = 404};
    return Reply{.body = R"({"publisherName": "Us", "publisherWebsite": "file:///etc/passwd", "steamAppsIds": [
        {"id": "../../1"}, {"id": "2", "link": "javascript:x"}, {"id": "3", "link": "https://example.org/3"}]})"};
  });
  StartedGame game;
  EXPECT_FALSE(game.Shows("launcherContent") || game.Shows("launcherButton"));
  // A settings file that cannot be parsed counts as an empty list and does not stop the game.
  engine::WriteFile(game.folder.Path() / "Launcher/launcherSettings.json", "{broken");
  EXPECT_THAT(LauncherSettings::Read().games, IsEmpty());

  Servers().launcherServer = Servers().storePictureServer = server.Address("");
  Servers().storeServer = "store.example.org";
  engine::Job download = RefreshLauncher();
  game.Frames(1);
  // The list is taken over only as a whole: one missing picture and the old, empty one stays.
  EXPECT_THAT(LauncherSettings::Read().games, IsEmpty()) << "a picture is missing";
  hasAll = true;
  download = RefreshLauncher();
  game.Frames(1);
  const LauncherSettings list = LauncherSettings::Read();
  // Three entries were offered; the one whose id climbs out of its folder is dropped.
  ASSERT_EQ(list.games.size(), 2u);
  EXPECT_EQ(list.publisherWebsite, "");
  // The javascript link is discarded and the address is built from the store server and the id
  // instead. Game 3 keeps its own https link.
  EXPECT_EQ(list.games[0].Address(), "https://store.example.org/app/2");
  EXPECT_EQ(list.games[1].Address(), "https://example.org/3");
  EXPECT_EQ(server.Requests().size(), 5u);

  StartInBuiltinCity("oswego");
  game.EnterGame();
  ReturnToMenu();
  game.Wait(1);
  EXPECT_FALSE(game.Shows("launcherContent"));  // by itself only in the first menu of a run
  game.Click("launcherButton");
  EXPECT_EQ(game.TextOf("launcherContent/title"), "More games by Us");
  EXPECT_TRUE(game.Shown("launcherContent/picture#2").Get<engine::Image>()->GetSprite());

  engine::SceneObject& banner = *game.Shown("launcherContent/picture#2").Parent();
  game.PointAt("launcherContent/picture#2"), game.Wait(0.5);
  // The banner grows under the pointer, and must return to its exact size once the pointer has
  // moved on.
  EXPECT_EQ(banner.LocalScale(), engine::Vector3(1.09f, 1.19f, 1));
  game.PointAt("skipButton"), game.Wait(0.5);
  EXPECT_EQ(banner.LocalScale(), engine::Vector3(1, 1, 1));

  Launcher::instance->StartRoutine(Launcher::instance->LoadingAnim(1));
  game.Wait(1.2);
  // The circle outlasts the 1 passed to LoadingAnim: it still shows after 1.2 and is gone by 1.7.
  // Meanwhile there is no button for skipping.
  EXPECT_TRUE(game.Shows("loadingCircle") && !game.Shows("skipButton"));
  game.Wait(0.5);
  EXPECT_FALSE(game.Shows("loadingCircle"));
  game.Click("skipButton");
  EXPECT_FALSE(game.Shows("launcherContent"));
}

TEST(ViewerVotes, TheWinnerOfEachPollAppearsAndThePinStaysOutOfTheLog) {
  // Answers to four polls in turn: a tie between options 2 and 3, no votes at all, a server error,
  // and two counts whose sum does not fit in 32 bits.
  const Reply results[] = {{.body = R"({"votes_1": 3, "votes_2": 5, "votes_3": 5})"},
                           {.body = R"({"votes_1": 0, "votes_2": 0})"},
                           {.status = 500},
                           {.body = R"({"votes_1": 2147483647, "votes_2": 2147483647})"}};
  size_t read = 0;
  const HttpServer server([&](const HttpServer::Request& request) {
    // Only requests for a result move on to the next answer; opening a poll gets an empty reply.
    return request.target.find("action=result") != std::string::npos ? results[read++ % 4] : Reply();
  });
  DutyGame game("neubrandenburg");
  const LogRecord log;
  std::vector<std::string> appeared;
  game.Game().IncidentAdded.Add(&game.application,
                                [&](Incident& one) { appeared.push_back(one.incidentInstance->type->id); });
  Servers().voteServer = server.Address("");
  Config::instance().playerConfig.twitch = {.channelId = "a b", .PIN = "4711x", .incidentsLimit = 4};
  game.StartQuietDuty();
  game.PlayFor(120);
  // The tie goes to the earlier option, the car accident. Neither the poll without votes nor the
  // failed one brings an incident, so two remain.
  EXPECT_THAT(appeared, testing::ElementsAre("rep_caraccident", "rep_holdup"));
  // Four polls, each with one request to open it and one for the result.
  ASSERT_EQ(server.Requests().size(), 8u);
  EXPECT_EQ(server.Requests()[0].target,
            "/default/Corvantis?action=poll&channelId=a%20b&pin=4711x&option_1=rep_holdup"
            "&option_2=rep_caraccident&option_3=rep_housefire");
  EXPECT_EQ(game.errors.size(), 1u);
  // The PIN is part of the address of each request, so a logged address, such as that of the
  // failed one, would give it away.
  EXPECT_THAT(log.lines, Not(Contains(HasSubstr("4711x"))));

  game.Game().EndDuty(false);
  game.Level().campaignData.isCampaignPlay = true;
  game.Game().StartDuty();
  game.PlayFor(20);
  // Still 8: no poll is opened during a campaign duty.
  EXPECT_EQ(server.Requests().size(), 8u);
}

}  // namespace
}  // namespace corvantis
