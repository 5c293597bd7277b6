#pragma once
#include <memory>
#include <vector>

#include "level/mailtosend.h"

namespace corvantis {

class GearType;
class TeamMember;
class VehicleInstance;

namespace LevelDataHelper {

// Queues the mail for the next delivery. A missing mail is a warning.
void AddMail(OptionalMail mail);
void SendGearMails(const std::vector<std::shared_ptr<GearType>>& newGears);
void SendPromotionMail(const TeamMember& member);
void SendVehicleMails(const std::vector<std::shared_ptr<VehicleInstance>>& newVehicles);

void WithdrawWeatherWarnings();
// Queues what the start of a duty gives reason for. The player reads it after the duty.
void CheckBeforeDutyMails();
// Queues what the last duty gives reason for, and delivers.
void CheckNewMails();
void DeliverMails();
// Into the level at once, the last one on top.
void SendMails(const std::vector<std::shared_ptr<MailInstance>>& mails);

// It becomes the one that is open.
void SetMailSeen(MailInstance& mail);
void DeleteMail(MailInstance& mail);
// With the answer 1, 2 or 3, once.
void AnswerMail(MailInstance& mail, int option);

}  // namespace LevelDataHelper
}  // namespace corvantis
