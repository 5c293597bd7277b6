/*
 * Pairs each mail id with its writer and the people or things that its text speaks of. Everything
 * ends in NewMailToSend, which adds the current level's people and gives none for an unknown id.
 * There are two ways to it: From refuses a null sender, so no mail is made, while a direct call
 * lets a missing sender pass and leaves the choice to GenerateMailInstance. Nothing is queued
 * here; the caller hands the result on.
 */
#include "mails/mails.h"

#include <algorithm>

#include "core/collections/random.h"
#include "mails/maildata.h"
#include "mails/mailgenerator.h"
#include "mails/mailinstance.h"
#include "mails/senders.h"
#include "staff/dispatcher.h"
#include "staff/occupation.h"
#include "staff/teammember.h"

namespace corvantis::Mails {

using MailGenerator::NewMailToSend;
using namespace Senders;

// For mails that make no sense without their writer. The helpers that draw a random person rely on
// it to turn "nobody fits" into no mail.
OptionalMail From(const std::string& id, Person sender) {
  return sender ? NewMailToSend(id, {.sender = std::move(sender)}) : std::nullopt;
}

OptionalMail MailFromId(const std::string& id, const LevelData& level) {
  // Sets no sender, so the "from" template decides at delivery. The campaign is passed here
  // because NewMailToSend adds it only in campaign play.
  return NewMailToSend(id, {.campaign = level.campaignData});
}

OptionalMail MailFromRandomTeamMember(const std::string& id, const LevelData& level) {
  return From(id, RandomPerson(level.members, IsMan));
}

OptionalMail MailFromRandomDispatcher(const std::string& id, const LevelData& level) {
  // Null when there are no dispatchers, which From then turns into no mail.
  const auto dispatcher = RandomElementOrDefault(level.dispatchers);
  return From(id, dispatcher ? dispatcher->appearance : nullptr);
}

OptionalMail ReplyTo(const std::shared_ptr<MailInstance>& mail, const std::string& replyId) {
  // The reply gets its own copy of the data, so changes to it don't reach the first mail. The copy
  // includes the sender already settled there, who thus writes the reply too. `mail` must not be
  // null, but its data may be.
  OptionalMail reply = NewMailToSend(replyId, mail->mailData ? *mail->mailData : MailData());
  // Keeps the answered mail alive as long as the reply refers to it.
  if (reply) reply->inReplyTo = mail;
  return reply;
}

OptionalMail ForCheat(const std::string& id) { return NewMailToSend(id, {}); }

OptionalMail WelcomeMail(const LevelData& level) {
  // A null boss doesn't stop this mail, unlike with From; the sender is then looked for at
  // delivery. The same goes for the wife below.
  return NewMailToSend("mail_start", {.campaign = level.campaignData, .sender = level.boss});
}

OptionalMail WifeSchoolVisitMail(const LevelData& level) {
  return NewMailToSend("mail_wife", {.campaign = level.campaignData, .sender = level.campaignData.wife});
}

OptionalMail Goodjob(const LevelData& level) { return MailFromId("mail_goodjob", level); }
OptionalMail Badjob(const LevelData& level) { return MailFromId("mail_badjob", level); }

OptionalMail Beer(const LevelData& level) { return MailFromRandomTeamMember("mail_beer", level); }
OptionalMail BeerRE(const LevelData& level) { return MailFromRandomTeamMember("mail_beer2", level); }
OptionalMail Outnumbered(const LevelData& level) { return MailFromRandomTeamMember("mail_outnumbered", level); }
OptionalMail EmptyUnits(const LevelData& level) { return MailFromRandomTeamMember("mail_emptyunits", level); }
// The member writes in person here and in the next two, so one without an appearance sends
// nothing.
OptionalMail NeedGear(const TeamMember& member) { return From("mail_needgear", member.appearance); }
OptionalMail HospitalBored(const TeamMember& member) { return From("mail_hospitalbored", member.appearance); }
OptionalMail Bored(const TeamMember& member) { return From("mail_bored", member.appearance); }

OptionalMail InjuredMan(const TeamMember& member) {
  // Tested before the appearance is read, which a human member must have here.
  if (!member.isHuman) return std::nullopt;
  const PersonDetails& injured = *member.appearance;
  // The writer is a new woman with the patient's surname and race; the patient himself goes in as
  // person1 for the text to name.
  return NewMailToSend(
      "mail_injuredman",
      {.sender = NewRelative(injured, Age::ADULT, Sex::FEMALE, injured.appearance.race), .person1 = member.appearance});
}

OptionalMail Hired(const TeamMember& member, const LevelData& level) {
  // Compares addresses, so `member` must be the very object in the level's list. A copy of it, or
  // somebody not in that list, gets no mail.
  const bool isActive = std::ranges::any_of(level.members, [&](const auto& active) { return active.get() == &member; });
  return member.isHuman && isActive ? From("mail_hired", member.appearance) : std::nullopt;
}

OptionalMail PromotedTeamMember(const TeamMember& member) {
  if (!member.isHuman) return std::nullopt;
  // The promoted member is the subject and not the writer, so the sender stays open.
  return NewMailToSend("mail_promote", {.person1 = member.appearance});
}

OptionalMail KiaFamily(const TeamMember& member) {
  if (!member.isHuman) return std::nullopt;
  // Only the surname ties the relative to the member; sex and race are passed as NONE.
  return From("mail_kiafamily", NewRelative(*member.appearance, Age::ADULT, Sex::NONE));
}

OptionalMail Tip() { return NewMailToSend("mail_tipMobile", {}); }
OptionalMail WeatherRain() { return NewMailToSend("mail_weatherrain", {}); }
OptionalMail WeatherHeat() { return NewMailToSend("mail_weatherheat", {}); }

OptionalMail GearUnlocked(const std::vector<std::shared_ptr<GearType>>& gears) {
  // The id follows the size of the list: one gear takes the single text, any other number, even
  // zero, the general one. VehicleUnlocked does the same.
  return NewMailToSend(gears.size() == 1 ? "mail_gear_unlocked_single" : "mail_gear_unlocked", {.gearTypes = gears});
}

OptionalMail VehicleUnlocked(const std::vector<std::shared_ptr<VehicleInstance>>& vehicles) {
  return NewMailToSend(vehicles.size() == 1 ? "mail_vehicle_unlocked_single" : "mail_vehicle_unlocked",
                       {.vehicleInstance = vehicles});
}

// Goes past From, so a null person still gives a mail, whose sender is found at delivery.
OptionalMail CitizenMad(Person person) { return NewMailToSend("mail_citizenmad", {.sender = std::move(person)}); }
OptionalMail CitizenBrutal() { return From("mail_citizenbrutal", NewMan()); }

OptionalMail Joke(const LevelData& level) {
  Members officers = level.members;
  std::erase_if(officers, [](const auto& member) { return !IsOfficer(*member); });
  // One officer writes and the second is spoken of, so both indices below need a list of two.
  if (officers.size() < 2) return std::nullopt;
  const Members pair = RandomElements(officers, 2);
  return NewMailToSend("mail_joke", {.sender = pair[0]->appearance, .person1 = pair[1]->appearance});
}

OptionalMail Skynet(const LevelData& level) {
  // A level without robots gives null and so no mail.
  return From("mail_skynet", RandomPerson(level.members, [](const TeamMember& member) {
                return member.GetOccupation().memberType == MemberType::ROBOT;
              }));
}

OptionalMail FakeBomb() { return NewMailToSend("mail_fakebomb", {}); }
OptionalMail FireItCrowd() { return NewMailToSend("mail_fire_it_crowd", {}); }
OptionalMail MailNewMailAccount() { return From("mail_placeholder", NewMan()); }
OptionalMail PlaceHolder() { return NewMailToSend("mail_placeHolder", {}); }

}  // namespace corvantis::Mails
