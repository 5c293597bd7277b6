#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/notifications.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/ondemand.h"
#include "devtools/views/firedebuggrid.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/mails.h"
#include "level/story.h"
#include "mails/mails.h"
#include "map/fire/bigfiregrid.h"
#include "scenarios/events/eventfactory.h"
#include "scenarios/events/scenarioevent.h"
#include "simulation/fire/cityfire.h"
#include "story/dutyspecifications.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "ui/cinema/cutscenes.h"
#include "ui/cinema/intermission.h"
#include "ui/menus/credits/credits.h"

namespace corvantis {
namespace {

// They end with the duty, as those of story modules do.
class CommandedEvents final : public OnDemand<CommandedEvents> {
 public:
  void Start(std::string id, std::vector<EventParam> data = {}) {
    const DutyObjectSpecification entry{.id = std::move(id), .parameters = EventParams{.data = std::move(data)}};
    running_.push_back(Require(StartScenarioEvent(entry), "there is no such event, or this city can't have it"));
  }

 private:
  void InitializeSingleton() override { CommandedGame().DutyEndedForSM.Add(this, &CommandedEvents::Stop); }
  void Stop() {
    for (const auto& event : std::exchange(running_, {})) event->StopScenarioEvent();
  }

  std::vector<std::shared_ptr<ScenarioEvent>> running_;
};

// Every city has one, and it is built up.
EventParam MostFlammablePlace() {
  CityFire* fire = Require(CityFire::Current(), "this map has no cells");
  const engine::Vector2Int cell = FireDebugGrid::NumbersOf(fire->Grid().MostFlammableCell());
  return {.name = "cell", .x = static_cast<float>(cell.x), .y = static_cast<float>(cell.y)};
}

void ActivateStoryModule(std::string id) {
  const auto module = *std::ranges::find(LevelDataHelper::Level().storyModulesList, id, &StoryModule::id);
  Require(module->Activate(), "it runs already, or may not start now");
}

void ActivateAllStoryModule() {
  for (const std::string& id : LevelDataHelper::Level().GetStoryModulesIds()) LevelDataHelper::ActivateStoryModule(id);
}

// Between duties, when none of the old modules has events running.
void LoadStory(const StoryModuleConfig& story) {
  LevelData& level = LevelDataHelper::Level();
  const auto read = StoryModuleListData::FromStreamingAssets(story.StoryModulesPath);
  for (const auto& module : level.storyModulesList) module->UnsetHandlers();
  level.currentStoryModulesList.clear();
  level.storyModulesList = read->storyModules;
}

StoryModulesConfig& StorySettings() { return *Config::instance().devConfig.storyModulesConfig; }

void QueueMail(OptionalMail mail) { LevelDataHelper::AddMail(Require(mail, "there is no such mail, or no sender")); }

void SendMail(std::string name) {
  static const std::map<std::string, OptionalMail (*)(const LevelData&)> MAILS = {
      {"welcome", Mails::WelcomeMail},
      {"wife", Mails::WifeSchoolVisitMail},
      {"joke", Mails::Joke},
      {"beer", Mails::Beer},
      {"beer2", Mails::BeerRE},
      {"fakebomb", [](const LevelData&) { return Mails::FakeBomb(); }},
      {"placeHolder", [](const LevelData&) { return Mails::PlaceHolder(); }}};
  QueueMail(MAILS.at(name)(LevelDataHelper::Level()));
}

void ShowNotification(std::string text, std::string type, float seconds) {
  using enum NotificationType;
  Notifications::Show(std::move(text), type == "INFO" ? INFO : type == "SUCCESS" ? SUCCESS : FAILURE, seconds);
}

}  // namespace

GameCommands StoryCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ActivateStoryModule smId", DEV, GAME, "Starts a piece of the story.", ActivateStoryModule},
      {"ActivateAllStoryModule", DEV, GAME, "Starts all that will start.", ActivateAllStoryModule},
      {"LoadStoryModules", DEV, MANAGEMENT, "Replaces the game's story by the campaign's, read anew.",
       [] { LoadStory(StorySettings().campaign); }},
      {"LoadAlphaStoryModules", DEV, MANAGEMENT, "The same.", [] { LoadStory(StorySettings().campaign); }},
      {"LoadFreegameStoryModules", DEV, MANAGEMENT, "The same with that of free play.",
       [] { LoadStory(StorySettings().freegame); }},
      {"ToggleActiveSMText", DEV, GAME, "Lists the story modules and their events on the screen.",
       [] { StorySettings().printActiveStoryModules ^= true; }},

      {"StartEvent eventId", CHEAT, DUTY, "Starts a scripted event.",
       [](std::string id) { CommandedEvents::Get().Start(id); }},
      {"StartPlaneCrashEventTest", DEV, DUTY, "The plane crash, where the city is densest.",
       [] { CommandedEvents::Get().Start("event_planecrash", {MostFlammablePlace()}); }},
      {"StartCampaignProtest", DEV, DUTY, "The protest, there.",
       [] { CommandedEvents::Get().Start("event_protest", {MostFlammablePlace()}); }},
      {"StartCampaignBigfireEventTest", DEV, DUTY, "The campaign's big fire, there.",
       [] {
         CommandedEvents::Get().Start("campaign_bigfire", {MostFlammablePlace(), {"call", "c_sm_areafire"}});
       }},

      {"RunCutscene cutsceneName", DEV, GAME, "Plays a cut-scene, whatever the options say.",
       [](std::string name) { Require(Cutscenes::instance, "there are no screens")->RunCutscene(name, {}, true); }},
      {"RemoveCutsceneScene", DEV, GAME, "Ends the cut-scene.",
       [] { Require(Cutscenes::IsCutsceneRunning(), "no cut-scene is running"), Intermission::End(); }},
      {"ShowCredits", DEV, NOTHING, "Leaves the game without saving, and shows the credits.",
       Credits::ShowCreditsInMenu},

      {"SendMail mail", DEV, GAME, "Queues a mail for the next delivery.", SendMail},
      {"SendMail2 mailId", DEV, GAME, "The same for any mail, without its data.",
       [](std::string id) { QueueMail(Mails::ForCheat(id)); }},
      {"MailsSetsendAlwaysMails always", DEV, NOTHING, "Mails come whatever their conditions.",
       [](bool always) { Config::instance().devConfig.mailConfig->sendAlwaysMails = always; }},
      {"ShowNotification text notificationType seconds", DEV, NOTHING, "Shows a message at the top.", ShowNotification},
  };
}

}  // namespace corvantis
