#include "devtools/gamecommands.h"

#include "config/config.h"
#include "engine/base/log.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"

namespace corvantis {
namespace {

using engine::Console;

void Offer(Offered offered) {
  for (const GameCommand& row : AllGameCommands())
    if (row.offered == offered) Console::Current().Add(row.command);
}

void EnableCheats() {
  Offer(Offered::CHEAT);
  engine::Log("Cheats enabled - have fun");
  if (LevelData* level = LevelDataHelper::GetLevelData()) level->cheatsUsed = true;
}

}  // namespace

GameCommands AllGameCommands() {
  GameCommands table{{"EnableCheats", Offered::PUBLIC, Needs::NOTHING,
                      "Adds the cheats to the commands. The game's saves remember it.", EnableCheats}};
  for (const auto subject :
       {CallCommands, CareerCommands, CityCommands, DutyCommands, EngineCommands, HarnessCommands, ImportCommands,
        IncidentCommands, PlaceCommands, RoadCommands, SaveCommands, ScreenCommands, SettingCommands, SquadCommands,
        StartCommands, StoryCommands, TextCommands, WeatherCommands})
    std::ranges::move(subject(), std::back_inserter(table));
  return table;
}

void AddGameCommands() {
  Offer(Offered::PUBLIC);
  if (!Config::instance().devConfig.devCommands) return;
  Offer(Offered::CHEAT);
  Offer(Offered::DEV);
}

}  // namespace corvantis
