#pragma once
#include <string>

namespace corvantis {

// A house's address as people of that country write it, by its ISO code: "5 High Street" or "Hauptstraße 5".
std::string StreetAddress(const std::string& country, const std::string& street, const std::string& number);
// Such as "Nash Road roundabout" or a racing track.
bool HasNoHouses(const std::string& street);
// All of "12 High Street" or "Hauptstraße 12" but the number.
std::string StreetOf(const std::string& address);

}  // namespace corvantis
