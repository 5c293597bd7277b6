// The game that is played, as far as its state goes: the level, its city, and when duties begin and end. GameManager
// adds what happens in them.
#pragma once
#include <memory>

#include "engine/scene/sceneobject.h"
#include "level/dispatchersmanager.h"
#include "level/dutyconditions.h"

namespace corvantis {

class CityArea;
class LevelData;
class StoryDirector;

class Playthrough : public engine::Component {
 public:
  static inline engine::Ref<Playthrough> current;  // empty while no game runs

  std::shared_ptr<LevelData> levelData;  // set by GameManager::SetLevelData
  std::shared_ptr<CityArea> cityArea;    // once it is built
  bool unitsStand = false;               // each squad with a vehicle has its unit on the map
  std::shared_ptr<WeatherForecast> weather;
  int currentWeatherTime = 0;  // the forecast's slot
  DutyConditions dutyConditions;

  engine::Event<int> ManagementStarted;  // the number of finished duties
  engine::Event<int> SceneShown;         // the loading screen is gone; the same number
  engine::Event<> DutyStarted;
  engine::Event<> DutyTimeElapsed;            // overtime begins
  engine::Event<> DutyEndedForSM, DutyEnded;  // story modules hear it before all others

  DispatchersManager dispatchersManager{DutyStarted};

  virtual StoryDirector& Director() = 0;
};

}  // namespace corvantis
