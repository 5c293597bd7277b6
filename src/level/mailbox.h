#pragma once
#include <memory>
#include <vector>

#include "engine/base/members.h"
#include "level/mailtosend.h"

namespace corvantis {

class LevelData;

// Collects mails and delivers a few of them in one go: all of the story, then some about the player's play, and a
// filler where nothing else came. The rest is dropped.
class MailBox {
 public:
  static constexpr const char* typeName = "MailBox";
  static void Describe(engine::Members<MailBox>& members);

  static constexpr int MISSION_PRIORITY = 3, GAMEPLAY_PRIORITY = 2, DECORATION_PRIORITY = 1;
  static constexpr int MAX_GAMEPLAY_MAILS = 3, MAX_DECORATION_MAILS = 1;  // less those of a higher priority

  void AddMailToSend(MailToSend mail) { mailsToSend_.push_back(std::move(mail)); }
  void Withdraw(const std::string& mailId);
  void DropDamaged();  // as a file may hold them
  const std::vector<MailToSend>& MailsToSend() const { return mailsToSend_; }

  // Empties the box and gives the mails that get through, in a random order.
  std::vector<std::shared_ptr<MailInstance>> Deliver(const LevelData& level, int dutyNr, int monthNr);

 private:
  std::vector<MailToSend> mailsToSend_;
};

}  // namespace corvantis
