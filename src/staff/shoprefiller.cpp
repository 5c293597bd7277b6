/*
 * Fills the list of people for hire up to a randomly drawn number of each kind. For an unlocked
 * kind it draws a target from the configured range, scales it with the city, subtracts those
 * already listed and appends new members for the rest. Dispatchers come last, counted by their
 * type and without a check of what is unlocked.
 */
#include "staff/shoprefiller.h"

#include <algorithm>

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/chance.h"
#include "level/progressdata.h"
#include "staff/dispatcher.h"
#include "staff/occupation.h"
#include "staff/occupations.h"

namespace corvantis {
namespace {

constexpr int MOST_ON_OFFER = 100;  // of one kind

using People = std::vector<std::shared_ptr<PersonResource>>;

// Ranks count for their base kind too: two policemen and a sergeant make 3 for POLICEMAN but 1 for
// POLICE_SERGEANT. The cast gives null for people who aren't team members, and they are skipped.
int CountOf(const People& people, MemberType kind) {
  return std::ranges::count_if(people, [&](const auto& person) {
    const auto* member = dynamic_cast<const TeamMember*>(person.get());
    return member && (member->GetOccupation().memberType == kind || member->GetOccupation().countsAs == kind);
  });
}

}  // namespace

void RefillStaffShop(People& forHire, const ProgressData& unlocked, int citySize) {
  const ShopTeamMembersAvailability& offer = Config::instance().devConfig.game->membersAvailability;
  // Grows in whole steps: 2500 people at 1000 per step give 2, so targets are tripled. A step of 0
  // turns scaling off and avoids the division.
  const int scale = offer.populationForScaleOne ? citySize / offer.populationForScaleOne : 0;
  const auto drawWanted = [&](ConfigVector2Int range) {
    // Bounds are clamped before the + 1 and the product once more: a draw of 50, tripled, ends at
    // 100.
    const auto bounded = [](double count) { return std::clamp(Saturated(count), 0, MOST_ON_OFFER); };
    return bounded(engine::RandomRange(bounded(range.x), bounded(range.y) + 1) * (1.0 + scale));
  };
  const auto refill = [&](MemberType kind, ConfigVector2Int range) {
    if (!unlocked.CanHire(kind)) return;
    for (int missing = drawWanted(range) - CountOf(forHire, kind); missing > 0; --missing)
      forHire.push_back(NewTeamMember(kind));
  };

  // Base kinds go before their ranks: sergeants already listed reduce the policemen added, those
  // added below don't.
  refill(MemberType::POLICEMAN, offer.police);
  refill(MemberType::MEDIC, offer.medic);
  refill(MemberType::FIREMAN, offer.fire);
  refill(MemberType::POLICE_SERGEANT, offer.polSerg);
  refill(MemberType::DOCTOR, offer.doc);
  refill(MemberType::FIRE_SERGEANT, offer.fireSerg);
  refill(MemberType::DOG, offer.dog);
  refill(MemberType::ROBOT, offer.robot);

  const int dispatchers = std::ranges::count(forHire, ObjectType::DISPATCHER, &PersonResource::type);
  for (int missing = drawWanted(offer.dispatcher) - dispatchers; missing > 0; --missing)
    forHire.push_back(Dispatcher::RandomDispatcher());
}

}  // namespace corvantis
