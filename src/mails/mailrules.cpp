/*
 * Checks the state of a level against the thresholds of the mail config and queues the mails that
 * fit. The checks after a duty look at efficiency, gear, injuries, missed incidents and time in
 * the reserve; each stands alone, so one duty can bring several mails. Two smaller sets look at
 * the squads before a duty and at the weather forecast. Only CheckBored changes the level, as it
 * keeps a counter on the members.
 */
#include "mails/mailrules.h"

#include <algorithm>

#include "calendar/weatherkind.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "level/leveldata.h"
#include "level/mails.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "level/weatherforecast.h"
#include "mails/mails.h"
#include "mails/senders.h"
#include "staff/gearinstance.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

using LevelDataHelper::AddMail;

const MailConfig& Thresholds() { return *Config::instance().devConfig.mailConfig; }

// Whether there were so many, and the efficiency of each of them fits.
bool LastDuties(const LevelData& level, int count, auto fits) {
  const auto& duties = level.dutiesStatistics;
  // The size is tested first, so the iterator can't move before the beginning. With five duties
  // and a count of 3, the last three are looked at. A count of 0 or less leaves an empty range,
  // which always fits.
  return std::ssize(duties) >= count && std::all_of(duties.end() - std::max(count, 0), duties.end(),
                                                    [&](const auto& duty) { return fits(duty->OverallEfficiency()); });
}

void CheckEfficiency(const LevelData& level) {
  const MailConfig& config = Thresholds();
  // The three tests don't exclude each other: a good last duty can bring the beer mail along with
  // the praise for several.
  if (LastDuties(level, config.goodJobDuties, [&](float efficiency) { return efficiency >= config.goodJobEfficiency; }))
    AddMail(Mails::Goodjob(level));
  if (LastDuties(level, config.badJobDuties, [&](float efficiency) { return efficiency <= config.badJobEfficiency; }))
    AddMail(Mails::Badjob(level));
  if (LastDuties(level, 1, [&](float efficiency) { return efficiency >= config.beerEfficiency; }))
    AddMail(Mails::Beer(level));
}

bool WearsBasicGear(const TeamMember& member) {
  // False for a member without gear, who therefore counts neither as basically nor as well
  // equipped in CheckNeedGear.
  return member.equippedGear &&
         (member.equippedGear->ofTypeId == "ge_basic" || member.equippedGear->ofTypeId == "ge_unarmed");
}

void CheckNeedGear(const LevelData& level) {
  const auto protects = [](const auto& gear) { return gear->id == "ge_protected" || gear->id == "ge_swat"; };
  const auto isWellEquipped = [](const auto& member) {
    return Senders::IsOfficer(*member) && member->equippedGear && !WearsBasicGear(*member);
  };
  // The mail makes sense only while better gear can be had and no officer wears any yet. One well
  // equipped officer is enough to silence it.
  if (!level.progressData->gearSwapUnlocked || std::ranges::none_of(level.progressData->unlockedGears, protects) ||
      std::ranges::any_of(level.members, isWellEquipped))
    return;
  // RandomMember takes a plain function pointer, so this lambda can't capture anything.
  const auto officer = Senders::RandomMember(level.members, [](const TeamMember& member) {
    return Senders::IsOfficer(member) && Senders::IsMan(member) && WearsBasicGear(member);
  });
  if (officer) AddMail(Mails::NeedGear(*officer));
}

void CheckInjuredMan(const LevelData& level) {
  // A copy, since the filter below must not remove patients from the level.
  auto patients = level.injuredMembers;
  std::erase_if(patients, [](const auto& member) {
    // The limit itself is still too early: with a setting of 3, a patient counts from day 4. IsMan
    // also ensures the appearance that Mails::InjuredMan reads unchecked.
    return !Senders::IsMan(*member) || member->daysAtHospital <= Thresholds().injuredmanDaysAtHospital;
  });
  if (patients.empty()) return;
  const bool wifeWrites = engine::Chance().Value() < 0.5f;
  const TeamMember& patient = *RandomElement(patients);
  AddMail(wifeWrites ? Mails::InjuredMan(patient) : Mails::HospitalBored(patient));
}

void CheckOutnumbered(const LevelData& level) {
  if (level.dutiesStatistics.empty()) return;
  const Statistics& duty = *level.dutiesStatistics.back();
  // A float, so that the division below keeps its fraction: 3 timed out of 4 removed gives 0.75. A
  // duty that removed none is skipped before dividing.
  const float removed = duty.incidentsRemovedFromMap.size();
  if (removed > 0 && duty.NumberOfIncidentsTimedOut() / removed >= Thresholds().outnumberedEfficiency)
    AddMail(Mails::Outnumbered(level));
}

void CheckBored(LevelData& level) {
  for (const auto& member : level.members) {
    // A squad that no longer exists counts as no squad. Any assignment starts the count again from
    // 0.
    if (!member->assignedSquad.expired())
      member->daysAtReserve = 0;
    else if (++member->daysAtReserve >= Thresholds().boredDays && member->isHuman)
      AddMail(Mails::Bored(*member));
  }
}

}  // namespace

void AfterDutyMails::CheckMails(LevelData& level) {
  CheckEfficiency(level);
  CheckNeedGear(level);
  CheckInjuredMan(level);
  CheckOutnumbered(level);
  CheckBored(level);
}

void BeforeDutyMails::CheckMails(const LevelData& level) {
  const auto isNearlyEmpty = [](const auto& squad) {
    const auto vehicle = squad->GetVehicleType();
    return vehicle && squad->members.size() == 1 && vehicle->teammembersSeats > 2;
  };
  // Takes at least two squads with a single member in a vehicle of three or more seats. Squads
  // without a vehicle don't count.
  if (std::ranges::count_if(level.squads, isNearlyEmpty) > 1) AddMail(Mails::EmptyUnits(level));
}

void WeatherMails::CheckMails(const WeatherForecast& forecast) {
  // Asks whether the forecast reaches the upper end of the kind's own strength range. Heat and
  // rain are tested separately.
  const auto isAtItsStrongest = [&](const WeatherKind& kind) { return kind.Reaches(kind.strength.to, forecast); };
  if (isAtItsStrongest(WeatherKind::Of(IncidentTagType::Hot))) AddMail(Mails::WeatherHeat());
  if (isAtItsStrongest(WeatherKind::Of(IncidentTagType::Rain))) AddMail(Mails::WeatherRain());
}

}  // namespace corvantis
