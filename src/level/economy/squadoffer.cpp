#include "level/economy/squadoffer.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "core/collections/saturate.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "staff/occupation.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

std::shared_ptr<TeamMember> FindRecruit(MemberType kind, const std::vector<PredefinedSquadTeamMember>& taken) {
  for (const auto& person : LevelDataHelper::Level().buyableMembers)
    if (const auto member = std::dynamic_pointer_cast<TeamMember>(person))
      if (member->GetOccupation().memberType == kind &&
          !std::ranges::count(taken, member, &PredefinedSquadTeamMember::teamMember))
        return member;
  return nullptr;
}

std::shared_ptr<GearType> GearFor(const PredefinedSquadMember& seat, const TeamMember& recruit) {
  const std::string_view id = seat.gearType.empty() ? recruit.GetOccupation().defaultGear : seat.gearType;
  return id.empty() ? nullptr : GameContent::instance().GetGearTypeById(id);
}

}  // namespace

SquadOffer::SquadOffer(std::shared_ptr<PredefinedSquad> offered) : squad(std::move(offered)) {
  price = GameContent::instance().GetVehicleTypeById(squad->vehicleType)->price;
  for (const PredefinedSquadMember& seat : squad->members) {
    const auto recruit = FindRecruit(seat.memberType, crew);
    if (!recruit) continue;
    const auto gear = GearFor(seat, *recruit);
    crew.push_back({recruit, gear});
    AddSaturated(price, recruit->GetPriceWithoutGear());
    if (gear) AddSaturated(price, gear->price);
  }
  squad->price = price;  // what the offers are sorted by
}

std::vector<SquadOffer> SquadOffer::Available() {
  const ProgressData& progress = LevelDataHelper::GetProgressData();
  std::vector<SquadOffer> offers;
  if (!progress.predefinedSquadsUnlocked) return offers;
  for (const auto& squad : GameContent::instance().GetPredefinedSquads())
    if (squad->IsAvailable(progress)) offers.emplace_back(squad);
  return offers;
}

bool SquadOffer::IsComplete() const { return crew.size() >= squad->members.size(); }

}  // namespace corvantis
