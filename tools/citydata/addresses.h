// Where each house says it is.
#pragma once
#include <string>
#include <vector>

#include "citydata/extract.h"

namespace citydata {

struct Address {
  std::string street, number;

  auto operator<=>(const Address&) const = default;
  bool IsKnown() const { return !street.empty() && !number.empty(); }
  // As people of that country write it.
  std::string In(const std::string& country) const;
};

Address AddressOf(const Feature& feature);

struct Building;

// Those without an address get one at the nearest street that has a name. Numbers rise along a street, odd ones on one
// side and even ones on the other, and fit between those that the map tells. Made-up houses for which it leaves no
// number are taken away.
void NumberHouses(const Extract& extract, std::vector<Building>& houses);

}  // namespace citydata
