// Stands in for the servers of the city search: it answers their questions from the cities that are installed.
#pragma once
#include <string_view>
#include <vector>

#include "city/search/foundcity.h"

namespace corvantis {

class InstalledCities {
 public:
  // Reads their files, and so belongs on a worker. A damaged one is logged and left out.
  static InstalledCities Read();

  const std::vector<FoundCity>& All() const { return cities_; }
  // Those with the text in a name of theirs, in that of a district, their region or their country. Neither case nor
  // accents count. Countries are known in English and in the player's language.
  std::vector<FoundCity> ByName(std::string_view text) const;
  std::vector<FoundCity> ByPosition(float lat, float lon) const;  // the nearest
  std::vector<FoundCity> AtRandom() const;
  const FoundCity* ById(int64_t osmId) const;

 private:
  std::vector<FoundCity> cities_;
};

// In square degrees: enough to tell which is nearer.
float DistanceOf(const FoundCity& city, float lat, float lon);

}  // namespace corvantis
