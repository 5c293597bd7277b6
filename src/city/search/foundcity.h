#pragma once
#include <memory>
#include <string>

#include "map/records/suggestionlist.h"

namespace corvantis {

class DistrictsData;

// An entry in the list of the city search.
struct FoundCity {
  CitySuggestion suggestion;
  std::shared_ptr<DistrictsData> districts;  // where they are at hand: of installed cities and of random ones
  bool isInstalled = false;
  bool fromCache = false;  // the player has opened it before, and can have it forgotten

  // Tells what the districts do about their city.
  static FoundCity Of(std::shared_ptr<DistrictsData> districts);

  // In the machine's language, else the game's, where the name differs there: "Warszawa (Warsaw)".
  std::string GetCityName() const;
};

}  // namespace corvantis
