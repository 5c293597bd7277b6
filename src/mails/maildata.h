#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "level/leveldata.h"

namespace corvantis {

class GearType;

// What the placeholders of a mail can read: {{$sender.fullName}}.
struct MailData {
  static constexpr const char* typeName = "MailData";
  static void Describe(engine::Members<MailData>& members);

  std::optional<LevelData::CampaignData> campaign = {};
  std::shared_ptr<PersonDetails> player = {}, boss = {}, articleSender = {};
  std::shared_ptr<PersonDetails> sender = {};   // none: the text of "from" decides
  std::shared_ptr<PersonDetails> person1 = {};  // whom it is about
  std::shared_ptr<PersonDetails> randomTeamMember = {};
  std::string title = {};
  std::string attachmentFilePath = {};
  std::vector<std::shared_ptr<VehicleInstance>> vehicleInstance = {};
  std::vector<std::shared_ptr<GearType>> gearTypes = {};
};

}  // namespace corvantis
