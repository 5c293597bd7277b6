/*
 * Loads random districts one by one, times each, and stores a table row and a picture for it. The
 * table itself holds the progress: Generate counts its line breaks to find how many cities are
 * done, so a later run carries on with the next number. Record does one city, and LoadRandomCity
 * within it tries again until a game is running.
 */
#include "devtools/harness/generatecitiestest.h"

#include <algorithm>
#include <stdexcept>

#include "city/citytilemap.h"
#include "devtools/harness/gameloops.h"
#include "engine/app/application.h"
#include "engine/base/clock.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "flow/gameflow.h"
#include "flow/states/gamestatemanager.h"
#include "flow/states/loadrandomdistrictstate.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {

namespace GenerateCitiesTest {
namespace {

constexpr const char* HEADER =
    "Nr; ID; District name; Country; Time [s]; Retry count; Total tiles; Lat; Lon; Area [km^2]";
constexpr int MOST_RETRIES = 5;
constexpr double TIME_TO_SETTLE = 5;  // seconds, for the map's pictures

std::filesystem::path TableFile() { return Directory() / "generatedCities.csv"; }

// The header has no line break at its end and each row is added with one in front, so the number
// of line breaks equals the number of rows.
std::string ReadTable() { return std::filesystem::exists(TableFile()) ? engine::ReadFile(TableFile()) : HEADER; }

std::string AsCell(std::string text) {
  // A semicolon in a name would shift the columns, and a line break would be counted by Generate
  // as one more city.
  std::ranges::replace_if(
      text, [](char c) { return c == ';' || c == '\n' || c == '\r'; }, ' ');
  return text;
}

engine::Routine LoadRandomCity(int& retries) {
  // The count starts at 0 and is compared after a failed try, so the sixth failure in a row
  // throws. It is the caller's variable, which puts the number of retries into the row.
  for (;; ++retries) {
    StartOnRandomDistrict();
    // The state that picks the district must be left first; only then does the wait for the scene
    // loader follow.
    co_await engine::Until(
        [] { return !dynamic_cast<LoadRandomDistrictState*>(GameStateManager::instance->CurrentState()); });
    co_await EnterLoadedGame();
    if (IsGameRunning()) co_return;
    if (retries == MOST_RETRIES) throw std::runtime_error("No random district can be loaded");
  }
}

engine::Routine Record(int num) {
  const double startTime = engine::TheClock().Precise();
  int retries = 0;
  co_await LoadRandomCity(retries);
  const GameManager& game = *GameManager::instance;
  // The time includes failed tries, but not the settling below, because the row is made before it.
  const std::string row = Row(num, *game.levelData->districtsData->areas.front(),
                              engine::TheClock().Precise() - startTime, retries, game.cityTileMap->grid.Count());
  // Written after each city, so a run that breaks off later keeps the rows it has.
  engine::WriteFile(TableFile(), ReadTable() + "\n" + row);
  // Hidden so that the picture shows the map without the management interface.
  ManagementController::Current().HideManagementUI();
  co_await engine::Seconds(TIME_TO_SETTLE);
  engine::Application& application = *engine::Application::Current();
  // Without a window there is no picture, but the row has been written and the city counts as
  // done.
  if (application.GetWindow()) application.Capture(Directory() / engine::Format("{0}.png", num));
  co_await engine::NextFrame();
  // The game may have been left during the waits, so the interface is brought back only if one is
  // still running.
  if (IsGameRunning()) ManagementController::Current().ShowManagementUI();
}

}  // namespace

std::filesystem::path Directory() { return engine::GameFolders().user / "GenerationTest"; }

std::string Row(int num, const DistrictBounds& district, double seconds, int retries, int tiles) {
  // The order of the values must match the columns in HEADER.
  return engine::Format("{0}; {1}; {2}; {3}; {4:0.00}; {5}; {6}; {7:0.00}; {8:0.00}; {9:0.00}", num, district.id,
                        AsCell(district.Name()), AsCell(district.country), seconds, retries, tiles, district.lat,
                        district.lon, district.sqrKm);
}

engine::Routine Generate(int count) {
  const int done = static_cast<int>(std::ranges::count(ReadTable(), '\n'));
  // With 195 cities done and a count of 10, the last is 200, so the numbers 196 to 200 are made.
  // With 200 done the loop doesn't run at all.
  const int last = std::min(done + count, MOST_CITIES);
  for (int num = done + 1; num <= last; ++num) co_await Record(num);
  engine::Log(engine::Format("{0} of at most {1} cities are in {2}", last, MOST_CITIES, TableFile().string()));
}

}  // namespace GenerateCitiesTest

}  // namespace corvantis
