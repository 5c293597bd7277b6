#include "core/serialization/serializer.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/commands/sheetimports.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "map/web/webservicemanager.h"

namespace corvantis {
namespace {

void CheckDistrictsFile(const std::string& text) {
  Require(Serializer::ParseObjectGraph<DistrictsData>(text), "there are no districts in it")->Check();
}

engine::Routine ImportCities() {
  const WebServiceManager service;
  for (const std::string city : BuiltinCities::CAMPAIGN) {
    auto request = service.CustomRequest("CampaignDistricts?city=" + city, "", CheckDistrictsFile);
    const WebServiceManager::Response response = co_await request;
    if (response.IsOk())
      engine::WriteFile(BuiltinCities::DistrictsFile(city), response.request.body);
    else
      engine::LogError("Error during downloading campaign city: " + city);
  }
  engine::Log("Import was done");
}

void ImportCampaignCities() {
  Require(WebServiceManager().HasServers(), "the settings name no server");
  RunAcrossScenes(ImportCities());
}

}  // namespace

GameCommands ImportCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ImportIncidents", DEV, NOTHING,
       "Writes the incidents of the spreadsheet's tab \"general\" into the data folder.",
       [] { ImportIncidentSheet("general"); }},
      {"ImportIncidentsFrom sheetName", DEV, NOTHING, "The same for another tab.",
       [](std::string sheet) { ImportIncidentSheet(sheet); }},
      {"ImportCampaignCities", DEV, NOTHING, "Replaces the districts of the campaign's cities by the server's.",
       ImportCampaignCities},
  };
}

}  // namespace corvantis
