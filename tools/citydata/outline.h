#pragma once
#include "citydata/extract.h"

namespace citydata {

// The part of a city that the extract covers. Throws std::runtime_error where it covers none.
Path FindOutline(const Extract& extract, int64_t boundary);

}  // namespace citydata
