/*
 * Names the four land-use thresholds; a district can reach several, since the defaults add up to
 * only 91.
 */
#include "config/enums/districttypes.h"

namespace corvantis {

void DistrictTypes::Describe(engine::Members<DistrictTypes>& m) {
  m("buisnessThreshold", &DistrictTypes::buisnessThreshold)("industrialThreshold", &DistrictTypes::industrialThreshold);
  m("parkThreshold", &DistrictTypes::parkThreshold)("residentialThreshold", &DistrictTypes::residentialThreshold);
}

}  // namespace corvantis
