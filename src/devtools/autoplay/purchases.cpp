/*
 * Spends the level's money between duties and mans the squads, through the same management objects
 * that the screens use. Shop runs the errands of open objectives first; if one can't be met it
 * buys nothing further, otherwise it goes on to ordinary squads, a specialist and a facility.
 * Squad offers, aircraft and facilities must pass CanSpare. Several helpers work on the current
 * selection, so they select a squad, member or district before they call the shop. FillSeats
 * closes every visit, because BuyNewSquadWith buys a vehicle and no crew.
 */
#include "devtools/autoplay/purchases.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "facilities/drone.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/economy/squadoffer.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "story/objectives/genericobjective.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/progresscontroller.h"

namespace corvantis::Purchases {
namespace {

using LevelDataHelper::Level;

constexpr float SMALLEST_FLEET = 6, SQUADS_FOR_A_CITY_POINT = 0.6f;
// The order is the order of preference. These are ids of squads on offer, while the aircraft below
// are ids of vehicle types.
constexpr std::string_view SPECIALISTS[] = {"sq_doctor", "sq_transport", "sq_tender",
                                            "sq_swat",   "sq_medheli",   "sq_polheli"};
constexpr std::string_view AIRCRAFT[] = {"ve_searchheli", "ve_fireheli", "ve_polhelibig", "ve_fireplane"};

// The next duty's costs stay in the account, for reinforcements and for new crews.
bool CanSpare(int price) { return Level().money - price > LevelDataHelper::GetCosts(); }

// Someone from the reserve, or else the first recruit who can be paid.
bool FillSeat(const std::shared_ptr<Squad>& squad) {
  ManagementController& management = ManagementController::Current();
  // Assign and Buy are handed just the person, so the squad that gets them must be selected
  // beforehand.
  management.selection.SelectAddingMembers(squad);
  const auto fits = [&](const std::shared_ptr<PersonResource>& person) {
    const auto member = std::dynamic_pointer_cast<TeamMember>(person);
    // Recruits may also be dispatchers, for whom the cast gives null. Whoever is taken must be
    // able to work alone and to drive, so any one of them can man the squad.
    return member && member->type == squad->Type() && member->canBeAlone && member->drivingSkill > 0;
  };
  for (const auto& person : Level().ReserveMembers())
    if (fits(person) && management.shop.Assign(person)) return true;
  // This walks a copy, so a purchase may change the level's list. A recruit whom the shop refuses
  // is passed over for the next.
  for (const auto& person : std::vector(Level().buyableMembers))
    if (fits(person) && management.shop.Buy(person)) return true;
  return false;
}

void FillSeatsOf(const std::shared_ptr<Squad>& squad) {
  // An empty squad may always get its first member; for more the feature must be unlocked.
  const auto mayAdd = [&] {
    return squad->members.empty() || ProgressController::Allows(SquadFeature::ADD_MEMBER, squad.get());
  };
  while (std::ssize(squad->members) < squad->MaxMemberCount() && mayAdd() && FillSeat(squad)) continue;
  // This may take the squad out of the level's list, so callers must not be walking that list
  // itself.
  if (!squad->HasMemberWhoCanBeAlone()) ManagementController::Current().Remove(squad);
}

std::optional<SquadOffer> OfferOf(std::string_view id) {
  for (SquadOffer& offer : SquadOffer::Available())
    if (offer.squad->id == id && offer.IsComplete()) return offer;
  return std::nullopt;
}

// False if the squad isn't on offer, costs too much or is refused by the shop. Callers take it as
// a sign to try something else or to save.
bool BuySquad(std::string_view id) {
  const auto offer = OfferOf(id);
  return offer && CanSpare(offer->price) && ManagementController::Current().shop.Buy(*offer);
}

// Two police squads and two ambulances for each fire engine, as a city begins.
float Supply(ObjectType service) {
  const auto squads = std::ranges::count(Level().squads, service, &Squad::Type);
  // The service with the smallest value is bought next. Two patrols, two ambulances and one engine
  // give 1, 1 and 0.77, so another engine follows.
  return static_cast<float>(squads) / (service == ObjectType::FIRE ? 1.3f : 2);
}

bool BuyOrdinarySquad() {
  using enum ObjectType;
  // Among equals the first wins, so without any squads the police come first, then the ambulance,
  // then the engine.
  const ObjectType service = std::ranges::min({POLICE, MEDICAL, FIRE}, {}, Supply);
  return BuySquad(service == POLICE ? "sq_patrol" : service == MEDICAL ? "sq_ambulance" : "sq_engine");
}

// A scenario is too short to save for anything.
bool IsFleetShort() {
  // Since this stays true, a scenario buys ordinary squads until one is refused, and Shop never
  // reaches the specialists.
  if (Level().isScenario) return true;
  const auto points = static_cast<float>(GameManager::instance->cityArea->CareerPoints());
  // With 10 career points the fleet is short below 12 squads: 6 + 0.6 * 10.
  return static_cast<float>(Level().squads.size()) < SMALLEST_FLEET + SQUADS_FOR_A_CITY_POINT * points;
}

bool CameTooLate() {
  const auto& duties = Level().dutiesStatistics;
  return !duties.empty() && duties.back()->NumberOfIncidentsTimedOut() > 1;
}

bool BuyNewSquadWith(std::string_view vehicleType) {
  ManagementController& management = ManagementController::Current();
  management.CreateNewSquad();
  const bool hasBought = management.shop.Buy(std::make_shared<VehicleInstance>(std::string(vehicleType)));
  // This runs after a refused purchase too, so that the new squad doesn't stay behind empty.
  management.DeleteEmptySquads();
  return hasBought;
}

bool Owns(std::string_view vehicleType) {
  return std::ranges::count(Level().vehicles, vehicleType, &VehicleInstance::ofTypeId);
}

// One a duty: what is still missing is saved for.
void BuySpecialist() {
  // One that is too dear is passed over, so a cheaper one further down may be bought in the same
  // visit.
  for (const std::string_view id : SPECIALISTS)
    if (const auto offer = OfferOf(id))
      if (!Owns(offer->squad->vehicleType) && BuySquad(id)) return;
  for (const std::string_view id : AIRCRAFT)
    if (!Owns(id) && Level().progressData->HasVehicle(id) &&
        CanSpare(GameContent::instance().GetVehicleTypeById(id)->price) && BuyNewSquadWith(id))
      return;
}

// The drone patrols the districts.
void BuyFacility() {
  constexpr std::array WISHES = {FacilitiesObjectType::DRONE, FacilitiesObjectType::CCTV,
                                 FacilitiesObjectType::SPEED_CAMERA};
  FacilitiesManager& facilities = *FacilitiesManager::instance;
  // The number of facilities owned is also the index of the next wish: none leads to the drone,
  // one to CCTV, two to the speed camera, and three end it.
  if (facilities.Objects().size() >= WISHES.size()) return;
  const auto& offer = FacilityLabelTemplate::Of(WISHES[facilities.Objects().size()]);
  if (!CanSpare(offer.Price()) || !facilities.Buy(offer)) return;
  const auto& districts = GameManager::instance->cityArea->districts;
  // Buying and placing are two steps. If the place is refused, the placing must be cancelled
  // before leaving.
  if (!facilities.PlaceAt(districts.front()->shape.CenterPoint())) return facilities.CancelPlacing();
  // The last object is the one just bought. It stands in the first district, so the path takes in
  // the others.
  if (auto* drone = dynamic_cast<Drone*>(facilities.Objects().back().get()))
    for (const auto& district : districts | std::views::drop(1)) drone->AddPathPoint(district->shape.CenterPoint());
}

bool BuyVests() {
  ManagementController& management = ManagementController::Current();
  const auto vest = GameContent::instance().GetGearTypeById("ge_protected");
  // False keeps Shop saving until both the swapping of gear and the vest are unlocked.
  if (!ProgressController::Allows(SquadFeature::GEAR_SWAP) || !Level().progressData->HasGear(vest->id)) return false;
  for (const auto& squad : Level().squads)
    for (const auto& member : squad->members)
      if (const GearType* worn = member->WornGearType(); worn && worn->id == "ge_basic") {
        management.selection.SelectGear(member);
        if (!management.shop.Assign(*vest, true)) return false;
      }
  return true;
}

bool HireDispatcher() {
  ManagementController& management = ManagementController::Current();
  management.SelectDistrict(GameManager::instance->cityArea->districts.front().get(), true);
  // This stops at the first dispatcher who can be bought; the district is deselected in either
  // case.
  const bool hasHired = std::ranges::any_of(std::vector(Level().buyableMembers), [&](const auto& person) {
    return std::dynamic_pointer_cast<Dispatcher>(person) && management.shop.Buy(person);
  });
  management.SelectDistrict(nullptr, false);
  return hasHired;
}

// What a player makes of an objective's text, by what the objective measures. False: it must be saved for.
struct Errand {
  std::string_view measure;
  bool (*run)();
};

// The measure must match the objective's function text in full. The budget errand always fails, so
// while that objective is open nothing else is bought.
constexpr Errand ERRANDS[] = {
    {"CheckUnitBoughtType(NONE)", BuyOrdinarySquad},
    {"CheckGearCountEquipped(ge_protected)", BuyVests},
    {"CheckUnitWithBonusCount(TECH)", [] { return BuySquad("sq_rescue"); }},
    {"CheckUnitWithBonusCount(TALL)", [] { return BuySquad("sq_ladder"); }},
    {"CheckUnitBought(ve_speedcar)", [] { return BuyNewSquadWith("ve_speedcar"); }},
    {"CheckDispatcherBought()", HireDispatcher},
    {"CheckBudget()", [] { return false; }},
};

bool RunErrands() {
  bool areDone = true;
  for (const auto& objective : std::vector(Level().allObjectives)) {
    // Objectives without an errand here are left to themselves and don't hold up the shopping.
    const auto errand = std::ranges::find(ERRANDS, objective->progressCheckFunction, &Errand::measure);
    if (errand != std::end(ERRANDS) && objective->completionState == ObjectiveCompletionState::IN_PROGRESS &&
        objective->CalculateProgress(false) < 1)
      areDone &= errand->run();
  }
  return areDone;
}

}  // namespace

void FillSeats() {
  // FillSeatsOf may remove a squad, so this walks a copy of the list.
  for (const auto& squad : std::vector(Level().squads)) FillSeatsOf(squad);
  ManagementController::Current().selection.DeselectAll();
}

void Shop() {
  if (RunErrands()) {
    while (IsFleetShort() && BuyOrdinarySquad()) continue;
    // This comes on top of the fleet's size, even when the loop above has just filled it.
    if (CameTooLate()) BuyOrdinarySquad();
    if (!IsFleetShort()) BuySpecialist();
    BuyFacility();
  }
  FillSeats();
}

}  // namespace corvantis::Purchases
