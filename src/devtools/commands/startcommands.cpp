#include "devtools/commands/gamecommand.h"
#include "flow/gameflow.h"
#include "flow/start/customstart.h"

namespace corvantis {
namespace {

void StartWith(CustomStartData data) { StartGame(std::make_shared<CustomStart>(std::move(data))); }

}  // namespace

GameCommands StartCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"LoadRandomDistrict", DEV, NOTHING, "A new free game on a district that chance picks.", StartOnRandomDistrict},
      {"StartWithoutChoosingCity", DEV, NOTHING, "A new free game on one district, with all unlocked.",
       [] { StartWith(CustomStartData::StartWithoutChoosingCity()); }},
      {"StartWithMultipleDistricts", DEV, NOTHING, "The same on five districts.",
       [] { StartWith(CustomStartData::StartWithMultipleDistricts()); }},
      {"StartCustom customStart", DEV, NOTHING, "A new game as a file of data/CustomStarts describes it.",
       [](std::string name) { StartWith(CustomStartData::Read(name)); }},
  };
}

}  // namespace corvantis
