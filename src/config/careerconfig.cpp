/*
 * Turns a duty's efficiency into career points and holds the built-in tables of the career: which
 * vehicles come at which number of points, and what each career stage starts with. The
 * constructors fill the tables with defaults, and the Describe methods bind names to the members,
 * so that settings read from a file can replace them afterwards. The lookups work on whatever the
 * tables hold by then and check nothing in them. The order of the entries therefore counts: among
 * bands of efficiency the last match wins, among milestones the first.
 */
#include "config/careerconfig.h"

#include "engine/base/log.h"
#include "engine/base/type.h"

namespace corvantis {

// Only picks the list for the difficulty; the static overload below does the search. A missing
// level is logged and earns 0, so a caller may pass on an empty optional.
int CareerPointsConfig::GetCareerPointsFromEfficincy(std::optional<Dificulty> level, int efficincyInPrecent) const {
  if (!level) {
    engine::Log("level data is null");
    return 0;
  }
  switch (*level) {
    case Dificulty::EASY:
      return GetCareerPointsFromEfficincy(listLimitsEficientToCarrerPointEasy, efficincyInPrecent);
    case Dificulty::NORMAL:
      return GetCareerPointsFromEfficincy(listLimitsEficientToCarrerPointNormal, efficincyInPrecent);
    case Dificulty::HARD:
      return GetCareerPointsFromEfficincy(listLimitsEficientToCarrerPointHard, efficincyInPrecent);
    case Dificulty::EXPERT:
      return GetCareerPointsFromEfficincy(listLimitsEficientToCarrerPointExpert, efficincyInPrecent);
  }
  // Reached where the value matches none of the cases, as a number cast to the enum might; it
  // earns nothing.
  return 0;
}

// Searches from the back, because neighbouring bands share a limit and both ends are included.
// With the default bands 70 fits {50, 70, 1} as well as {70, 90, 2}, and the second is met first,
// so it earns 2. A list has to be sorted upwards for this to favour the higher band.
int CareerPointsConfig::GetCareerPointsFromEfficincy(const std::vector<Limits>& limits, int efficincyInPrecent) {
  for (auto band = limits.rbegin(); band != limits.rend(); ++band)
    if (band->start <= efficincyInPrecent && efficincyInPrecent <= band->end) return band->value;
  // No band holds the value. With the default bands that goes for anything below 0 or above 100,
  // so 101 earns 0 and not the 3 of the top band.
  return 0;
}

// The thresholds rise from row to row, and a type named twice in a row stands for two vehicles, as
// ve_medbike does at 129.
VehicleAssigmentPerCareerPoints::VehicleAssigmentPerCareerPoints()
    : vehiclePerCareerPoints{
          {1, {"ve_polcar", "ve_polvan", "ve_medvan", "ve_medtrans", "ve_firetruck"}},
          {6, {"ve_polcar", "ve_techtruck"}},
          {13, {"ve_medvan", "ve_firetruck"}},
          {15, {"ve_polcar", "ve_polbike", "ve_medbike", "ve_techtruck"}},
          {19, {"ve_polbike", "ve_firevan"}},
          {22, {"ve_polcar", "ve_medvan", "ve_firetank"}},
          {32, {"ve_polvan", "ve_medcar"}},
          {43, {"ve_swatvan", "ve_polcannon", "ve_medheli", "ve_ladder"}},
          {54, {"ve_polcar", "ve_medvan", "ve_firetruck"}},
          {65, {"ve_polvan", "ve_medtrans", "ve_techtruck"}},
          {75, {"ve_polcar", "ve_medvan", "ve_firetruck"}},
          {86, {"ve_speedcar", "ve_medtrans", "ve_techtruck"}},
          {97, {"ve_polvan", "ve_medcar"}},
          {108, {"ve_polheli", "ve_medvan"}},
          {119, {"ve_polcar", "ve_medtrans", "ve_fireheli"}},
          {129, {"ve_polcar", "ve_medbike", "ve_medbike"}},
          {140, {"ve_polcar", "ve_medvan", "ve_firetruck"}},
          {151, {"ve_polvan", "ve_medvan"}},
          {162, {"ve_swatvan", "ve_medtrans", "ve_firetruck"}},
          {172, {"ve_polcar"}},
          {183, {"ve_polcar", "ve_medvan", "ve_techtruck"}},
          {194, {"ve_polvan", "ve_medvan"}},
          {205, {"ve_polpickup", "ve_medtrans", "ve_firetruck"}},
          {216, {"ve_polcar", "ve_medcar"}},
          {237, {"ve_polcar", "ve_medvan", "ve_firetruck"}},
          {259, {"ve_polvan", "ve_medvan"}},
          {302, {"ve_unmarked", "ve_medtrans", "ve_techtruck"}},
          {345, {"ve_polcar", "ve_medcar"}},
          {410, {"ve_polcar", "ve_medheli", "ve_firetruck"}},
          {474, {"ve_polcar", "ve_medvan"}},
          {539, {"ve_polhelibig", "ve_medtrans", "ve_firetruck"}},
      } {}

// The values are given by position, so they have to follow the order of the members of
// CareerStage. MIDDLE, for example, starts with 12 points, of which at least 9 are to be spent; in
// each row the second number stays within the first. The enum is written with its namespace
// because inside this class the plain name means the nested struct.
CareerConfig::CareerConfig()
    : milestones{
          {corvantis::CareerStage::JUNIOR, "sm_junior_unlocking", 6, 1, "mail_start"},
          {corvantis::CareerStage::MIDDLE, "sm_middle_unlocking", 12, 9, "mail_career_startok_freegame"},
          {corvantis::CareerStage::SENIOR, "sm_senior_unlocking", 45, 25, "mail_promote_chief"},
          {corvantis::CareerStage::PRINCIPAL, "sm_principal_unlocking", 300, 25, "mail_promote_chief"},
      } {}

void Limits::Describe(engine::Members<Limits>& m) {
  using C = Limits;
  m("start", &C::start)("end", &C::end)("value", &C::value);
}

// The four lists have a name each and are read one by one. Those for NORMAL, HARD and EXPERT are
// copied from the EASY list when the object is made, before a file is read, so a file that changes
// only the EASY list leaves the other three at their defaults.
void CareerPointsConfig::Describe(engine::Members<CareerPointsConfig>& m) {
  using C = CareerPointsConfig;
  m("obligationNewDistrictLimit", &C::obligationNewDistrictLimit);
  m("factorAreaDistictCarrier", &C::factorAreaDistictCarrier);
  m("factorDensityDistrictCarrier", &C::factorDensityDistrictCarrier);
  m("valueWholeCityCarrier", &C::valueWholeCityCarrier)("distictNeighberCostMinFake", &C::distictNeighberCostMinFake);
  m("distictNeighberCostMaxFake", &C::distictNeighberCostMaxFake);
  m("startingDistrictsMinRoads", &C::startingDistrictsMinRoads);
  m("addDistrictCareerPointsThreshold", &C::addDistrictCareerPointsThreshold);
  m("listLimitsEficientToCarrerPointEasy", &C::listLimitsEficientToCarrerPointEasy);
  m("listLimitsEficientToCarrerPointNormal", &C::listLimitsEficientToCarrerPointNormal);
  m("listLimitsEficientToCarrerPointHard", &C::listLimitsEficientToCarrerPointHard);
  m("listLimitsEficientToCarrerPointExpert", &C::listLimitsEficientToCarrerPointExpert);
}

void VehiclePreCareerPointsConfig::Describe(engine::Members<VehiclePreCareerPointsConfig>& m) {
  using C = VehiclePreCareerPointsConfig;
  m("careerPointsRequired", &C::careerPointsRequired)("vehicleToAdd", &C::vehicleToAdd);
}

void VehicleAssigmentPerCareerPoints::Describe(engine::Members<VehicleAssigmentPerCareerPoints>& m) {
  using C = VehicleAssigmentPerCareerPoints;
  m("vehiclePerCareerPoints", &C::vehiclePerCareerPoints);
}

void CareerConfig::CareerStage::Describe(engine::Members<CareerStage>& m) {
  using C = CareerStage;
  m("Type", &C::Type)("extraStoryModule", &C::extraStoryModule)("initialCareerPoints", &C::initialCareerPoints);
  m("minToSpendCareerPoints", &C::minToSpendCareerPoints)("welcomeMail", &C::welcomeMail);
}

// The pointer leads into `milestones` and is good only until that list changes or its config is
// destroyed. If a stage stands there twice, the first entry counts.
const CareerConfig::CareerStage* CareerConfig::MilestoneOf(corvantis::CareerStage stage) const {
  for (const CareerStage& milestone : milestones)
    if (milestone.Type == stage) return &milestone;
  return nullptr;
}

void CareerConfig::Describe(engine::Members<CareerConfig>& m) {
  using C = CareerConfig;
  m("milestones", &C::milestones)("forceShowCareerStages", &C::forceShowCareerStages);
  m("unlockAllCareerStages", &C::unlockAllCareerStages)("entryCareerStage", &C::entryCareerStage);
}

}  // namespace corvantis
