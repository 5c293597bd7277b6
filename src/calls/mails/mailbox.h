#pragma once
#include <memory>
#include <vector>

#include "calls/mails/mailtosend.h"

namespace corvantis {

class GearType;
class VehicleInstance;

// Collects mails and delivers a few of them in one go: all of the story, then some about the player's play, and a
// filler where nothing else came. The rest is dropped.
class MailBox {
 public:
  static constexpr int MISSION_PRIORITY = 3, GAMEPLAY_PRIORITY = 2, DECORATION_PRIORITY = 1;
  static constexpr int MAX_GAMEPLAY_MAILS = 3, MAX_DECORATION_MAILS = 1;  // less those of a higher priority

  using Delivered = std::vector<std::shared_ptr<MailInstance>>;

  // A missing mail is a warning.
  void AddMailToSend(OptionalMail mail);
  void SendMails(const Delivered& earlier, int dutyNr, int monthNr);

  void SendGearMails(const std::vector<std::shared_ptr<GearType>>& newGears);
  void SendMailAboutUnlockedUnit(const std::vector<std::shared_ptr<VehicleInstance>>& newVehicles);

  const std::vector<MailToSend>& MailsToSend() const { return mailsToSend_; }

 private:
  void AddDecorationMails();

  std::vector<MailToSend> mailsToSend_;
};

}  // namespace corvantis
