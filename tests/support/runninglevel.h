// A running game without a map, for the length of a test: the game's own content and texts, a user folder of its own,
// a clock in hand, and a level with one district and empty statistics. Settings are as before afterwards.
#pragma once
#include <memory>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "level/stats/statistics.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "support/catalogue.h"
#include "support/datafolder.h"
#include "support/keepsettings.h"
#include "support/temporaryfolder.h"

class RunningLevel {
 public:
  RunningLevel() {
    engine::SetClock(nullptr);
    engine::SetGameFolders({DataFolder(), user_.Path()});
    const auto level = std::make_shared<corvantis::LevelData>();
    level->districtsData = level->neighboursData = OneDistrict();
    level->activeStatistics = std::make_shared<corvantis::Statistics>();
    corvantis::LevelDataHelper::CreateMissingPeople(*level);
    world.Create("GameManager").Add<corvantis::GameManager>().SetLevelData(level);
  }
  ~RunningLevel() { corvantis::GameSaves::FinishWriting(); }

  static corvantis::GameManager& Game() { return *corvantis::GameManager::instance; }
  static corvantis::LevelData& Level() { return *Game().levelData; }

  void Frame(double seconds = 1.0 / 60) {
    engine::TheClock().Advance(seconds);
    world.Update();
    world.EndFrame();
  }

  static std::shared_ptr<corvantis::DistrictsData> OneDistrict() {
    const auto city = std::make_shared<corvantis::DistrictsData>();
    city->name = "Testville";
    corvantis::DistrictBounds& district = *city->areas.emplace_back(std::make_shared<corvantis::DistrictBounds>());
    district.id = 123456;
    district.name = "Old Town";
    district.isoCode = "US";
    district.country = "United States";
    district.region = "New York";
    const auto outline = district.bounds.emplace_back(std::make_shared<corvantis::OsmPolygon>());
    outline->x = outline->y = {0, 100};
    return city;
  }

 private:
  const KeepSettings settings_;
  const TemporaryFolder user_;
  const Catalogue catalogue_;  // puts the folders back

 public:
  engine::World world;  // the game ends first
};
