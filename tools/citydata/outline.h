// Where a city ends.
#pragma once
#include <string>
#include <vector>

#include "citydata/extract.h"
#include "citydata/roads.h"

namespace citydata {

struct Outline {
  Paths rings;
  const Boundary* boundary = nullptr;  // none: the built-up land of the extract
};

// The pieces of land on which streets lie close together, without their holes. Gaps of so many metres still lie inside.
std::vector<Paths> BuiltUpLand(const Extract& extract, const Paths& within, double gap = 900);

// The part of that boundary which the extract covers. Throws std::runtime_error where it covers none.
Outline OutlineOf(const Extract& extract, int64_t boundary);
// The boundary of that name, else the tightest one around most of the roads, else the built-up land.
Outline ChooseOutline(const Extract& extract, const std::vector<Road>& roads, const std::string& name);

}  // namespace citydata
