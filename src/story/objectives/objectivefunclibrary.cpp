/*
 * Supplies the measuring functions that an objective's scripts call by name. The free functions
 * give the same result whichever objective asks; the members go through Duties and so cover the
 * time since their objective's start. Figures that pass through Measure are also handed to the
 * objective with SetCount, which lets its description tell "8 of 9". The remaining functions
 * return their number alone, and the objective then has no count to show.
 */
#include "story/objectives/objectivefunclibrary.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/text/format.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/playthrough.h"
#include "level/stats/statistics.h"
#include "staff/gearinstance.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "story/objectives/genericobjective.h"
#include "story/storydirector.h"

namespace corvantis {
namespace {

using LevelDataHelper::Level;
using Text = const std::string&;

// Scripts hand enumerators over by name.
template <class E>
E Named(Text name) {
  return engine::Value(name).To<E>();
}

// Results are floats because the objective keeps what it measures in a float, which holds whole
// numbers exactly up to 16,777,216.
float CountIf(const auto& things, auto fits) { return static_cast<float>(std::ranges::count_if(things, fits)); }

float CheckGearCount(Text id) {
  return CountIf(Level().gears, [&](const auto& gear) { return gear->ofTypeId == id; });
}

float CheckGearCountEquipped(Text id) {
  const auto type = GameContent::instance().GetGearTypeById(id);
  // An id that the content doesn't know counts as 0 equipped.
  return type ? static_cast<float>(LevelDataHelper::EquippedGearCount(*type)) : 0;
}

float CheckSquadCount(Text name) {
  // The name is converted once, in the capture, and not again for each squad.
  return CountIf(Level().squads, [type = Named<ObjectType>(name)](const auto& squad) { return squad->Type() == type; });
}

float CountMembers(const std::vector<std::shared_ptr<TeamMember>>& members, ObjectType type) {
  return CountIf(members, [=](const auto& member) { return member->type == type; });
}

float CheckWounded(Text type) { return CountMembers(Level().injuredMembers, Named<ObjectType>(type)); }

// Goes through the squads' own lists, so a member who belongs to no squad isn't counted.
float CheckTeamMemberCount(Text type) {
  float count = 0;
  for (const auto& squad : Level().squads) count += CountMembers(squad->members, Named<ObjectType>(type));
  return count;
}

float CheckUnitCount(Text name) {
  return CountIf(Level().vehicles, [type = Named<ObjectType>(name)](const auto& unit) { return unit->Type() == type; });
}

float CheckUnitWithBonusCount(Text name) {
  return CountIf(Level().vehicles, [bonus = Named<VehicleBonus>(name)](const auto& unit) {
    // A unit without a vehicle type has no bonuses to look at and is passed over.
    return unit->GetVehicleType() && unit->GetVehicleType()->bonuses.contains(bonus);
  });
}

// Gives 1 while the police has guns and 0 when it has none, so an objective of having none is
// written with a goal of 0.
float CheckNoGuns() { return LevelDataHelper::PoliceHasGuns(); }
float CheckBudget() { return Level().money; }
// The text is accepted from scripts but has no influence on the result.
float CheckIncome(Text) { return LevelDataHelper::GetIncomes(); }
// Without the rewards, which hang on the duty that has just ended and aren't known after loading.
float PayOfDuties(float duties) { return duties * static_cast<float>(LevelDataHelper::BillOfDuty().baseIncome); }
// Asks for a fixed span of 1, however long ago the objective started.
float CheckEffectiveness() { return LevelDataHelper::GetStatsFromLastDuties(1, true).OverallEfficiency(); }

float CheckNegativeReputationInCategory(Text) {
  // Reads the active statistics and not Duties, so the objective's start plays no part. An effect
  // of exactly 0 doesn't count as negative.
  return CountIf(LevelDataHelper::ActiveStatistics().incidentsRemovedFromMap,
                 [](const IncidentOutcome& incident) { return incident.opinionEffect < 0; });
}

// Needs a current playthrough, which is used here without a check.
float CheckCountOfCorrectAnswerInCall(Text callId) { return Playthrough::current->Director().CorrectAnswersIn(callId); }

}  // namespace

// The objective is held weakly, so it may be gone or never have been given. A span of 0 then
// leaves the active duty alone.
Statistics ObjectiveFuncLibrary::Duties() const {
  const auto own = objective.lock();
  return own ? own->Duties() : LevelDataHelper::GetStatsFromLastDuties(0, true);
}

// The figure is a member of Statistics, function or field; std::invoke reads both, so one template
// serves either kind. The ids are passed on to a function that takes them.
template <auto figure, class... Texts>
float ObjectiveFuncLibrary::Measure(const Texts&... ids) const {
  // Kept by value, because the statistics are a temporary that is gone after this line.
  const auto measured = std::invoke(figure, Duties(), ids...);
  // The type of the figure picks the overload: a plain number is stored as a count, a SuccessShare
  // as resolved out of ended. If one expression measures twice, the later call's count remains.
  if (const auto own = objective.lock()) own->SetCount(measured);
  return static_cast<float>(measured);
}

float ObjectiveFuncLibrary::CheckUnitBoughtType(Text unitType) const {
  // Done without Measure, since the name must first become an ObjectType. The objective therefore
  // gets no count from it.
  return Duties().GetBoughtUnitsOfTypeCount(Named<ObjectType>(unitType));
}

float ObjectiveFuncLibrary::FinalChaseEffectiveness() const {
  const StoryDirector& chase = Playthrough::current->Director();
  if (chase.IsPresidentDead()) engine::Log("President is dead, that why player lost the game");
  const std::string& callId = Config::instance().devConfig.eventConfig->finalChaseEventConfig.callId;
  // Gives 1 only if the president lives, the runaways are solved and the configured call was
  // solved at least once since the objective's start; otherwise 0.
  return !chase.IsPresidentDead() && chase.AreRunAwaysSolved() && Duties().GetIncidentSolvedCount(callId) > 0;
}

float ObjectiveFuncLibrary::CheckEffectivenessOfIncident(Text id) const {
  // Returned without SetCount, so a description that ends with a {3} line leaves that line out.
  const float effectiveness = Duties().GetIncidentEffectiveness(id);
  engine::Log(engine::Format("CheckingReputation of Incident From FuncLibrary: {0}", effectiveness));
  return effectiveness;
}

float ObjectiveFuncLibrary::CheckBigFireEffectiveness() const {
  const float effectiveness = Duties().GetBigFireEffectivness();
  engine::LogError(engine::Format("BIG FIRE EFF: {0}", effectiveness));
  return effectiveness;
}

float ObjectiveFuncLibrary::CheckReputation() const {
  engine::Log("CheckingReputation From FuncLibrary");
  return Duties().opinion;
}

// It falls as well as rises, so it is no count.
float ObjectiveFuncLibrary::CheckReputationOfCategory(Text category) const {
  // Handed to SetCount as a plain number, it would pass for one that never falls, and
  // WillBeCompleted could promise a success that a later loss of opinion takes away.
  return static_cast<float>(Duties().GetCategoryOpinion(category));
}

REGISTER_TYPE(ObjectiveFuncLibrary);

void ObjectiveFuncLibrary::Describe(engine::Members<ObjectiveFuncLibrary>& m) {
  using C = ObjectiveFuncLibrary;
  using S = Statistics;
  using Id = std::string;
  m.Base<ScriptContext>()("objective", &C::objective);
  // These names are what the scripts spell, so renaming one means changing the scripts that use
  // it. Free functions and members are registered the same way.
  const auto offer = [&](std::string_view name, auto function) { m.Function(name, function, engine::CALLABLE); };

  offer("CheckGearCount", CheckGearCount);
  offer("CheckGearCountEquipped", CheckGearCountEquipped);
  offer("CheckSquadCount", CheckSquadCount);
  offer("CheckWounded", CheckWounded);
  offer("CheckTeamMemberCount", CheckTeamMemberCount);
  offer("CheckUnitCount", CheckUnitCount);
  offer("CheckUnitWithBonusCount", CheckUnitWithBonusCount);
  offer("CheckNoGuns", CheckNoGuns);
  offer("CheckCountOfCorrectAnswerInCall", CheckCountOfCorrectAnswerInCall);
  offer("CheckBudget", CheckBudget);
  offer("CheckIncome", CheckIncome);
  offer("PayOfDuties", PayOfDuties);
  offer("CheckEffectiveness", CheckEffectiveness);
  offer("CheckNegativeReputationInCategory", CheckNegativeReputationInCategory);

  // Id stands for the text that the script passes. Figures instantiated without it, such as
  // CheckTimedOut, take no argument.
  offer("CheckEffectivenessOfType", &C::Measure<&S::GetTypeEffectiveness, Id>);
  offer("CheckEffectivenessOfCategory", &C::Measure<&S::GetCategoryEffectiveness, Id>);
  offer("CheckSuccessInCategory", &C::Measure<&S::GetCategorySuccess, Id>);
  offer("CheckEffectivenessOfIncident", &C::CheckEffectivenessOfIncident);
  offer("CheckBigFireEffectiveness", &C::CheckBigFireEffectiveness);
  offer("CheckSolvedIncidentCount", &C::Measure<&S::GetIncidentSolvedCount, Id>);
  offer("IncidentCount", &C::Measure<&S::GetIncidentCount, Id>);
  offer("FinalChaseEffectiveness", &C::FinalChaseEffectiveness);
  offer("CheckTimedOut", &C::Measure<&S::NumberOfIncidentsTimedOut>);
  offer("CheckUnanswered", &C::Measure<&S::unansweredCount>);
  offer("CheckReputation", &C::CheckReputation);
  offer("CheckReputationOfCategory", &C::CheckReputationOfCategory);
  offer("CheckUnitBoughtType", &C::CheckUnitBoughtType);
  offer("CheckUnitBought", &C::Measure<&S::GetBoughtUnitsCount, Id>);
  offer("CheckMembersDeaths", &C::Measure<&S::deathMembersCount>);
  offer("CheckDispatcherBought", &C::Measure<&S::boughtDispatchers>);
  offer("CheckCivilDeaths", &C::Measure<&S::civiliansDeathCount>);
  offer("CheckTicketsCash", &C::Measure<&S::ticketsGivenValue>);
  offer("CheckInjuredMembers", &C::Measure<&S::injuredMembersCount>);
}

}  // namespace corvantis
