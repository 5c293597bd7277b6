// Where a city ends.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "citydata/extract.h"
#include "citydata/roads.h"

namespace citydata {

// What takes the place of the town that was asked for.
struct StandIn {
  std::string name;  // empty where the map tells none
  long roads;        // that the map has of that town: too few
};

struct Outline {
  Paths rings;
  const Boundary* boundary = nullptr;  // none: the built-up land of the extract
  const Network* streets = nullptr;    // that it consists of; none: the network with most streets in it
  std::optional<StandIn> standIn = {};
};

// The pieces of land on which streets lie close together, without their holes. Gaps of so many metres still lie inside.
std::vector<Paths> BuiltUpLand(const Extract& extract, const Paths& within, double gap = 900);

// The part of that boundary which the extract covers. Throws std::runtime_error where it covers none.
Outline OutlineOf(const Extract& extract, int64_t boundary);
// The boundary of that name, else the tightest one around most of the roads, else the built-up land.
Outline ChooseOutline(const Extract& extract, const Network& roads, const std::string& name);
// Of the town that the player has asked for, or of the largest where the map has too little of it.
Outline OutlineNamed(const Extract& extract, const std::vector<Network>& networks, const std::string& name);

// Of all networks the one with most streets there.
const Network& MostInside(const std::vector<Network>& networks, const Paths& rings);
const Network& NetworkAt(const std::vector<Network>& networks, Point place);

}  // namespace citydata
