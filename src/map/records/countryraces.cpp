/*
 * Describes the three shares of a district's population under string keys.
 */
#include "map/records/countryraces.h"

namespace corvantis {

void CountryRaces::Describe(engine::Members<CountryRaces>& m) {
  m("white", &CountryRaces::white)("afam", &CountryRaces::afam)("asian", &CountryRaces::asian);
}

}  // namespace corvantis
