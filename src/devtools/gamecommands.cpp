#include "devtools/gamecommands.h"

#include <algorithm>

#include "config/config.h"
#include "devtools/ondemand.h"
#include "engine/base/log.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"

namespace corvantis {
namespace {

using engine::Console;

void Offer(std::initializer_list<Offered> kinds) {
  for (const GameCommand& row : AllGameCommands())
    if (std::ranges::count(kinds, row.offered)) Console::Current().Add(row.command);
}

// For the scene in which they were enabled, so that no other game has cheats that its save doesn't know of.
class EnabledCheats final : public OnDemand<EnabledCheats> {
  void InitializeSingleton() override {
    Offer({Offered::CHEAT});
    Console::Current().Remove("EnableCheats");
  }
  void Destroyed() override {
    OnDemand::Destroyed();
    for (const GameCommand& row : AllGameCommands())
      if (row.offered == Offered::CHEAT) Console::Current().Remove(row.command.name);
    AddGameCommands();
  }
};

void EnableCheats() {
  EnabledCheats::Get();
  engine::Log("Cheats enabled - have fun");
  if (LevelData* level = LevelDataHelper::GetLevelData()) level->cheatsUsed = true;
}

}  // namespace

GameCommands AllGameCommands() {
  GameCommands table{{"EnableCheats", Offered::PUBLIC, Needs::NOTHING,
                      "Adds the cheats to the commands, for this game. Its saves remember it.", EnableCheats}};
  for (const auto subject :
       {CallCommands, CareerCommands, CityCommands, DutyCommands, EngineCommands, HarnessCommands, ImportCommands,
        IncidentCommands, ObjectCommands, PlaceCommands, RoadCommands, SaveCommands, ScreenCommands, SettingCommands,
        SquadCommands, StartCommands, StoryCommands, TextCommands, WeatherCommands})
    std::ranges::move(subject(), std::back_inserter(table));
  return table;
}

void AddGameCommands() {
  if (Config::instance().devConfig.devCommands)
    Offer({Offered::PUBLIC, Offered::CHEAT, Offered::DEV});
  else
    Offer({Offered::PUBLIC});
}

}  // namespace corvantis
