/*
 * Fills the gaps in a city's settings from the map extract, and from rough rules where the map is
 * silent. FillIn drives it: the name comes first, since the other names, the centre and the
 * population are looked up by it, and the centre then serves the country, the races and the
 * climate. A name, country, population or races already given stay, while the other names are made
 * anew each time. TownsIn ranks the places within the outline for several of these steps.
 */
#include "citydata/guesses.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <stdexcept>

#include "citydata/climate.h"
#include "citydata/lines.h"
#include "engine/base/ignorecase.h"
#include "engine/text/culture.h"
#include "engine/text/utf8.h"

namespace citydata {
namespace {

constexpr double PEOPLE_A_METER = 0.25;  // of residential street
constexpr int MOST_PEOPLE = 50'000'000;

// Maps write "159,600" too.
int PopulationOf(const Feature& place) {
  // A double, since a long row of digits would overflow an int before the limit below is checked.
  // Separators are skipped and anything else ends the number: "1200;1300" gives 1200, and a text
  // that starts with a letter gives 0, which callers take as not told.
  double people = 0;
  for (const char c : place["population"])
    if (std::isdigit(static_cast<unsigned char>(c)))
      people = people * 10 + (c - '0');
    else if (c != ',' && c != '.' && c != ' ')
      break;
  return people <= MOST_PEOPLE ? static_cast<int>(people) : 0;
}

std::string OtherNamesOf(const std::string& name, const Extract& extract, const Outline& outline) {
  std::vector<const Feature*> places;
  for (const Spot* town : TownsIn(extract, outline)) places.push_back(town);
  if (outline.boundary) places.push_back(outline.boundary);
  // A set drops the names that the boundary and the town share and sorts the rest, so the text is
  // the same in each run.
  std::set<std::string> others;
  for (const Feature* place : places)
    if (place->IsCalled(name)) others.merge(place->Names());
  others.erase(name);
  std::string lines;
  for (const std::string& other : others) lines += other + "\n";
  return lines;
}

// The countries of the time zones around a place, the nearest first.
std::vector<std::string> CountriesAround(Point at) {
  // "+5230+01322" and "+404251-0740023": degrees, minutes and perhaps seconds.
  static const std::regex ROW(R"(([A-Z]{2})\t([-+]\d\d)(\d\d)\d*([-+]\d\d\d)(\d\d).*)");
  // The minutes get the sign of the degrees, which a sum of plain numbers would lose at zero:
  // "-00" and "30" give -0.5. "+52" and "30" give 52.5.
  const auto degrees = [](const std::string& whole, const std::string& minutes) {
    return std::stod(whole) + std::stod(whole.front() + minutes) / 60;
  };
  std::multimap<double, std::string> byDistance;
  // If the table can't be opened, no line is read and the list stays empty. Its comment lines
  // don't match the pattern.
  std::ifstream table("/usr/share/zoneinfo/zone.tab");
  std::smatch row;
  for (std::string line; std::getline(table, line);)
    if (std::regex_match(line, row, ROW))
      byDistance.emplace(Distance(at, FromDegrees(degrees(row[4], row[5]), degrees(row[2], row[3]))), row[1]);
  std::vector<std::string> countries;
  // The map is sorted by distance, so a country with several zones keeps the place of its nearest
  // one.
  for (const auto& [distance, country] : byDistance)
    if (!std::ranges::count(countries, country)) countries.push_back(country);
  return countries;
}

// Takes "de" and "DE-BY" as DE, but passes over a longer text such as "Germany" and tries the next
// key.
std::string CountryTold(const Feature& feature) {
  for (const char* key : {"addr:country", "is_in:country_code", "ISO3166-1", "ISO3166-2"})
    if (const std::string& code = feature[key]; code.size() == 2 || code.find('-') == 2)
      if (const std::string country = engine::ToUpper(code.substr(0, 2)); engine::IsCountry(country)) return country;
  // Most streets of the United States were taken over from their own survey.
  return feature.Has("tiger:county") ? "US" : "";
}

// Empty where the map doesn't tell. Neighbouring countries may have more places in the extract than the city's own.
std::string CountryOnMap(const Extract& extract, const Outline& outline) {
  if (outline.boundary)
    if (const std::string country = CountryTold(*outline.boundary); !country.empty()) return country;
  // Each spot and way inside the outline that tells a country has one vote, a way by its first
  // point. With equal votes the code that is first in the alphabet wins.
  std::map<std::string, int> votes;
  const auto count = [&](const Feature& feature, Point at) {
    if (const std::string country = CountryTold(feature); !country.empty() && IsInside(at, outline.rings))
      ++votes[country];
  };
  for (const Spot& spot : extract.spots) count(spot, spot.at);
  for (const Way& way : extract.ways) count(way, way.line.front());
  if (!votes.empty()) return std::ranges::max_element(votes, {}, [](const auto& vote) { return vote.second; })->first;
  // With no votes, the boundaries of the whole extract decide, but only if all that tell a country
  // agree.
  std::set<std::string> around;
  for (const Boundary& boundary : extract.boundaries) around.insert(CountryTold(boundary));
  around.erase("");
  return around.size() == 1 ? *around.begin() : "";
}

// Tries a given code, then the map, then the nearest time zones. Only the last of these sets
// otherCountry, which marks the result as a guess that the player may want to change. With fewer
// than two countries found there, both codes stay as they are.
void FillInCountry(CitySettings& settings, const Extract& extract, const Outline& outline, Point center) {
  settings.isoCode = engine::ToUpper(settings.isoCode);
  if (!settings.isoCode.empty() && !engine::IsCountry(settings.isoCode))
    throw std::runtime_error("There is no country " + settings.isoCode + ". Tell its two letters, such as GB.");
  if (settings.isoCode.empty()) settings.isoCode = CountryOnMap(extract, outline);
  if (settings.isoCode.empty())
    if (const std::vector<std::string> around = CountriesAround(center); around.size() > 1)
      settings.isoCode = around[0], settings.otherCountry = around[1];
  if (settings.country.empty()) settings.country = engine::CountryName(settings.isoCode, "en");
}

// What the map tells may be meant for more than the extract holds, so it counts only near what the streets suggest.
int GuessPopulation(const Extract& extract, const Outline& outline, const std::string& name) {
  double meters = 0;
  for (const Way& way : extract.ways)
    if (way.Is("highway", {"residential", "living_street"}) && IsInside(way.line.front(), outline.rings))
      meters += Length(way.line) * GroundMeters(way.line.front());
  // Limited before the cast, so that the int can't overflow, not even when multiplied by 8 below.
  // 40 km of residential streets give 10,000 people, and then a told number counts only between
  // 1,250 and 80,000.
  const int estimate = std::max(1000, static_cast<int>(std::min<double>(meters * PEOPLE_A_METER, MOST_PEOPLE)));
  int told = outline.boundary ? PopulationOf(*outline.boundary) : 0;
  // The boundary's own number goes first; a town of that name is asked only while none is known.
  for (const Spot* town : TownsIn(extract, outline))
    if (!told && town->IsCalled(name)) told = PopulationOf(*town);
  return told > estimate / 8 && told < estimate * 8 ? told : estimate;
}

// Rough shares that add up to 100, by rectangles of longitude and latitude. The first three don't
// overlap, and everything else gets the last line.
corvantis::CountryRaces GuessRaces(double longitude, double latitude) {
  if (longitude > 60 && latitude > -11 && latitude < 50) return {.white = 4, .afam = 2, .asian = 94};
  if (longitude > -20 && longitude < 52 && latitude < 18) return {.white = 5, .afam = 92, .asian = 3};
  if (longitude < -30) return {.white = 72, .afam = 18, .asian = 10};
  return {.white = 90, .afam = 4, .asian = 6};
}

}  // namespace

// The pointers lead into extract.spots, so the extract must outlive the result and its spots must
// not move.
std::vector<const Spot*> TownsIn(const Extract& extract, const Outline& outline) {
  std::vector<const Spot*> towns;
  for (const Spot& spot : extract.spots)
    if (spot.Is("place", {"country", "city", "town", "village"}) && spot.Has("name") &&
        IsInside(spot.at, outline.rings))
      towns.push_back(&spot);
  // Rank goes before size: a city without a population still precedes a town of 90,000. Villages
  // and countries share the last rank, and equals keep their order in the extract.
  std::ranges::stable_sort(towns, std::greater(), [](const Spot* town) {
    return std::tuple(town->Is("place", {"city"}), town->Is("place", {"town"}), PopulationOf(*town));
  });
  return towns;
}

std::string NameOnMap(const Extract& extract, const Outline& outline, const std::string& fileName) {
  const std::vector<const Spot*> towns = TownsIn(extract, outline);
  std::vector<const Feature*> named(towns.begin(), towns.end());
  if (outline.boundary) named.insert(named.begin(), outline.boundary);
  // The places counted here belong to the outline. Boundaries added after them may lie elsewhere,
  // so they serve only to match the file's name and never as the fallback.
  const size_t likely = named.size();
  for (const Boundary& boundary : extract.boundaries) named.push_back(&boundary);
  for (const Feature* place : named)
    if (engine::EqualIgnoringCase((*place)["name"], fileName)) return (*place)["name"];
  return likely > 0 && named.front()->Has("name") ? (*named.front())["name"] : fileName;
}

void FillIn(CitySettings& settings, const Extract& extract, const Outline& outline) {
  if (settings.name.empty()) settings.name = NameOnMap(extract, outline, settings.fileName);
  settings.otherNames = OtherNamesOf(settings.name, extract, outline);
  const Point center = CenterOf(extract, outline, settings.name);
  FillInCountry(settings, extract, outline, center);
  if (settings.population <= 0) settings.population = GuessPopulation(extract, outline, settings.name);
  // Shares that add up to nothing mean that none were given.
  if (settings.races.white + settings.races.afam + settings.races.asian <= 0)
    settings.races = GuessRaces(Longitude(center), Latitude(center));
  FillInClimate(settings.climate, Latitude(center));
}

Point CenterOf(const Extract& extract, const Outline& outline, const std::string& name) {
  for (const Spot* town : TownsIn(extract, outline))
    if (town->IsCalled(name) && !town->Is("place", {"country"})) return town->at;
  Path lively;
  for (const Spot& spot : extract.spots)
    if ((spot.Has("shop") || spot.Is("amenity", {"restaurant", "cafe", "bank"})) && IsInside(spot.at, outline.rings))
      lively.push_back(spot.at);
  // Without shops or restaurants the first ring stands for the city, so the outline must have at
  // least one.
  return Middle(lively.empty() ? outline.rings.front() : lively);
}

}  // namespace citydata
