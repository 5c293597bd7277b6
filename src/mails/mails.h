// Who writes which mail. Hand the result to LevelDataHelper::AddMail. All need a current level.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "level/mailtosend.h"

namespace corvantis {

class GearType;
class LevelData;
class PersonDetails;
class TeamMember;
class VehicleInstance;

namespace Mails {

// None without a sender.
OptionalMail From(const std::string& id, std::shared_ptr<PersonDetails> sender);
OptionalMail MailFromId(const std::string& id, const LevelData& level);
OptionalMail MailFromRandomTeamMember(const std::string& id, const LevelData& level);
OptionalMail MailFromRandomDispatcher(const std::string& id, const LevelData& level);
OptionalMail ReplyTo(const std::shared_ptr<MailInstance>& mail, const std::string& replyId);
OptionalMail ForCheat(const std::string& id);

// From the boss and the family.
OptionalMail WelcomeMail(const LevelData& level);
OptionalMail WifeSchoolVisitMail(const LevelData& level);
OptionalMail Goodjob(const LevelData& level);
OptionalMail Badjob(const LevelData& level);

// From and about the staff.
OptionalMail Beer(const LevelData& level);
OptionalMail BeerRE(const LevelData& level);
OptionalMail Outnumbered(const LevelData& level);
OptionalMail EmptyUnits(const LevelData& level);
OptionalMail NeedGear(const TeamMember& member);
OptionalMail InjuredMan(const TeamMember& member);
OptionalMail HospitalBored(const TeamMember& member);
OptionalMail Bored(const TeamMember& member);
OptionalMail Hired(const TeamMember& member, const LevelData& level);
OptionalMail PromotedTeamMember(const TeamMember& member);
OptionalMail KiaFamily(const TeamMember& member);

// News.
OptionalMail Tip();
OptionalMail WeatherRain();
OptionalMail WeatherHeat();
// One has another mail than several.
OptionalMail GearUnlocked(const std::vector<std::shared_ptr<GearType>>& gears);
OptionalMail VehicleUnlocked(const std::vector<std::shared_ptr<VehicleInstance>>& vehicles);

// From citizens.
OptionalMail CitizenMad(std::shared_ptr<PersonDetails> person);
OptionalMail CitizenBrutal();

// Fillers.
OptionalMail Joke(const LevelData& level);
OptionalMail FakeBomb();
OptionalMail Skynet(const LevelData& level);
OptionalMail FireItCrowd();
OptionalMail MailNewMailAccount();
OptionalMail PlaceHolder();

}  // namespace Mails
}  // namespace corvantis
