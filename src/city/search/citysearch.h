// Finds the city of a free game: at the game's servers, and among the installed cities where none is set or none
// answers. Whoever runs its routines runs one at a time and reads `state` and `cities` when it has ended.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "city/search/installedcities.h"
#include "engine/base/event.h"
#include "map/web/webservicemanager.h"

namespace corvantis {

class CitySearch {
 public:
  enum class State { SEARCHING, DOWNLOADING, ERROR, SUGGESTIONS, NOT_FOUND, TO_SMALL, NONE, NO_LOCATION };

  State state = State::NONE;
  std::vector<FoundCity> cities;
  bool smallCity = false;                    // the servers shall name small towns too
  std::optional<FoundCity> randomizedPlace;  // the last one, which is suggested alone until it is forgotten

  engine::Event<> Changed;
  // With the id under which the districts can be had again, where a save needn't hold them all.
  engine::Event<std::shared_ptr<DistrictsData>, std::optional<int64_t>> DistrictsFound;

  bool HasServers() const { return service_.HasServers(); }

  // The random city, or else the cities that were opened before and then the other installed ones.
  engine::Routine LoadSuggestions();
  engine::Routine SearchByName(std::string name);
  engine::Routine SearchByLatLon(float lat, float lon);
  engine::Routine SearchByIp();  // only servers can tell where the player is
  engine::Routine SearchRandomPlace();
  // Ends in DistrictsFound, or in a state that says why not.
  engine::Routine Choose(FoundCity city);
  engine::Routine GetDistrictsDataByIp();  // the one where the player is
  engine::Routine Forget(int64_t osmId);

 private:
  using Response = WebServiceManager::Response;

  engine::Routine ReadInstalled();
  engine::Routine Download(int64_t osmId, std::shared_ptr<DistrictsData>& districts);
  engine::Routine Download(WebServiceManager::Request query, const char* label,
                           std::shared_ptr<DistrictsData>& districts);
  void ShowAnswer(const Response& response, std::vector<FoundCity> standIn);
  void ShowRandom(FoundCity city);
  void Show(std::vector<FoundCity> found);
  void SetState(State newState);

  const WebServiceManager service_;
  std::optional<InstalledCities> installed_;
};

}  // namespace corvantis
