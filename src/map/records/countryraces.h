#pragma once
#include "engine/base/type.h"

namespace corvantis {

// The mix of people who live in a district, in per cent.
struct CountryRaces {
  static constexpr const char* typeName = "CountryRaces";
  static void Describe(engine::Members<CountryRaces>& members);

  float white = 34, afam = 33, asian = 33;
};

}  // namespace corvantis
