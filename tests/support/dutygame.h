// A real free game on a shipped city, without screens, in its first management:
//   DutyGame game;
//   game.StartQuietDuty();
//   Scene& scene = game.SpawnScene(R"(<scene id="s"><injured id="a"/></scene>)");
//   game.PlayUntil([&] { return scene.HasEnded(); });
#pragma once
#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttypes.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/stats/statistics.h"
#include "support/startedgame.h"
#include "support/writtenincident.h"

class DutyGame : public StartedGame {
 public:
  explicit DutyGame(std::string_view city = "oswego", corvantis::Screens screens = corvantis::Screens::NONE,
                    uint64_t seed = 1, engine::Vector2Int size = {1600, 900})
      : StartedGame(city, screens, seed, size) {}

  static corvantis::GameManager& Game() { return *corvantis::GameManager::instance; }
  static corvantis::LevelData& Level() { return *Game().levelData; }
  static corvantis::Statistics& Stats() { return corvantis::LevelDataHelper::ActiveStatistics(); }
  static bool IsOnDuty() { return Game().IsOnDuty(); }

  void StartDuty() {
    corvantis::StartDuty();
    RunUntil(IsOnDuty);
  }
  // No incident comes and no call rings by itself.
  void StartQuietDuty() {
    corvantis::Config::instance().devConfig.incidents->generateIncidents = false;
    Level().answerCalls = false;
    StartDuty();
  }

  // At the player's highest speed, as far as calls allow it.
  void PlayUntil(const std::function<bool()>& done) {
    RunUntil([&] {
      if (done()) return true;
      if (IsOnDuty() && !engine::Ask(corvantis::TimeController::HasConversation))
        corvantis::TimeController::SetTimeSpeed4();
      return false;
    });
  }
  void PlayFor(float gameSeconds) {
    const float end = corvantis::TimeController::TimeSinceDutyStart() + gameSeconds;
    PlayUntil([&] { return !IsOnDuty() || corvantis::TimeController::TimeSinceDutyStart() >= end; });
  }

  // By the id of a type. Throws where nothing appears.
  corvantis::Incident& Spawn(std::string_view typeId) {
    corvantis::Incident* incident = Game().incidentSpawner->SpawnIncident(typeId);
    if (!incident) throw std::runtime_error("no incident appeared");
    return *incident;
  }
  // An incident of the test's own, from the <scene> elements of an incident file.
  corvantis::Incident& SpawnScenes(const std::string& scenes) {
    const std::string id = "rep_test" + std::to_string(++ownTypes_);
    Game().incidentTypes->Add(WrittenType("<incident id=\"" + id + "\">" + scenes + "</incident>"));
    const auto texts = engine::GameFolders().user / "test.txt";
    engine::WriteFile(texts, "{\"incident." + id + "." + id + "\": \"Test\"}");
    corvantis::LXManager::addDictionary(texts);
    return Spawn(id);
  }
  corvantis::Scene& SpawnScene(const std::string& scene) { return *SpawnScenes(scene).scenes.at(0); }

 private:
  int ownTypes_ = 0;
};
