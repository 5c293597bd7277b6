#pragma once
#include "citydata/extract.h"

namespace citydata {

// Maps draw only the coast, with the sea on its right. This adds the sea as areas of water, out to beyond the extract.
void AddSea(Extract& extract);

// A lake or river of which the extract lacks a part.
struct CutWater : Feature {
  Paths shores, islands;  // what it holds of them, in any direction
};
void AddCutWater(const CutWater& water, Extract& extract);

}  // namespace citydata
