#pragma once
#include "citydata/extract.h"

namespace citydata {

// Maps draw only the coast, with the sea on its right. This adds the sea as areas of water, out to beyond the extract.
void AddSea(Extract& extract);

}  // namespace citydata
