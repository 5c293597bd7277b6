// An OpenStreetMap extract as shapes on the tool's plane.
#pragma once
#include <filesystem>
#include <initializer_list>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "citydata/plane.h"

namespace citydata {

struct Feature {
  int64_t id = 0;
  std::map<std::string, std::string, std::less<>> tags;

  // Empty where there is no such tag.
  const std::string& operator[](std::string_view key) const;
  bool Has(std::string_view key) const { return tags.count(key) > 0; }
  bool Is(std::string_view key, std::initializer_list<std::string_view> values) const;
  std::set<std::string> Names() const;  // in all languages
  // In any language, whatever the case of its letters.
  bool IsCalled(const std::string& name) const;
  // The whole number at the start of a tag's text, or the default.
  double Number(std::string_view key, double otherwise = 0) const;
};

struct Spot : Feature {
  Point at;
};

struct Way : Feature {
  std::vector<int64_t> nodes;
  Path line;

  bool IsBridge() const;
};

// Outlines and holes; holes run the other way round.
struct Area : Feature {
  Paths rings;

  double SquareMeters() const;  // on the ground
  bool Contains(Point p) const;
  bool IsWater() const;  // the sea too
};

struct Boundary : Feature {
  std::vector<int64_t> ways;
};

struct Extract {
  Box box;
  std::vector<Spot> spots;  // those with tags
  std::vector<Way> ways;
  std::vector<Area> areas;
  std::vector<Boundary> boundaries;
};

// Of those ways that the extract holds.
Paths LinesOf(const Extract& extract, const std::vector<int64_t>& ways);

// All land within this distance of residential streets, in units.
Paths AroundStreets(const Extract& extract, double distance);

// Throws std::runtime_error, with a sentence for the player, for what is no map or far more than a city.
Extract ReadExtract(const std::filesystem::path& file);
// From a text in the XML form of OpenStreetMap.
Extract ParseExtract(const std::string& xml);

}  // namespace citydata
