// A running level between duties, with somebody in the place of the views who notes what they are told.
#pragma once
#include <gmock/gmock.h>

#include <string>
#include <utility>
#include <vector>

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "level/economy/hospital.h"
#include "level/economy/shops.h"
#include "level/economy/squads.h"
#include "level/levelevents.h"
#include "staff/gearinstance.h"
#include "staff/initialsquadgenerator.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"
#include "support/eventrecord.h"
#include "support/runninglevel.h"

class Management : public testing::Test, public RunningLevel, public EventRecord {
 public:
  Management() {
    using namespace corvantis;
    using namespace LevelDataHelper;
    Note(SquadListUpdate, "squads");
    Note(SquadUpdated, "squad");
    Note(NewUnitCreated, "new unit");
    Note(SquadEntersMap, "on map");
    Note(SquadLeavesMap, "off map");
    Note(UpdateTeamMemberShop, "staff shop");
    Note(UpdateTeamMemberReserve, "reserve");
    Note(UpdateTeamMemberHospitalized, "hospital");
    Note(UpdateVehicleShop, "vehicle shop");
    Note(UpdateVehicleReserve, "garage");
    Note(PredefinedSquadListUpdate, "offers");
    Note(PredefinedSquadUpdated, "offer");
    Note(ItemBought, "bought");
    Note(MoneyUpdated, "money");
    Note(DispatcherAssigned, "dispatcher");
    DisplayWarningMessage.Add(this, [this](One<Squad>, const std::string& text, bool) { warnings.push_back(text); });
  }

  static corvantis::VehicleType& Vehicle(std::string_view id) {
    return *corvantis::GameContent::instance().GetVehicleTypeById(id);
  }
  static corvantis::GearType& Gear(std::string_view id) {
    return *corvantis::GameContent::instance().GetGearTypeById(id);
  }
  // In the level, and fully manned.
  static std::shared_ptr<corvantis::Squad> FullSquad(const std::string& vehicleId) {
    auto squad = corvantis::InitialSquadGenerator::GenerateRandom(Level(), vehicleId);
    corvantis::LevelDataHelper::AddSquad(squad, nullptr);
    return squad;
  }
  // Into the shop.
  static std::shared_ptr<corvantis::TeamMember> Offer(corvantis::MemberType kind) {
    auto member = corvantis::NewTeamMember(kind);
    Level().buyableMembers.push_back(member);
    return member;
  }
  static const auto& QueuedMails() { return Level().mailBox.MailsToSend(); }

  std::vector<std::string> warnings;  // shown to the player
};
