#pragma once
#include <memory>
#include <string>
#include <vector>

#include "catalogue/mailtype.h"
#include "script/scriptcontext.h"

namespace corvantis {

struct MailData;

// A delivered mail. It keeps the values of its placeholders and never its text, so it follows a change of language.
class MailInstance : public ScriptContext {
 public:
  static constexpr const char* typeName = "MailInstance";
  static void Describe(engine::Members<MailInstance>& members);

  ~MailInstance() override;

  // In the player's language.
  std::string From() const;
  std::string To() const;
  std::string Subject() const;
  std::string Body() const;

  // Runs the script of the answer that the player sends.
  void ExecActionOnSend(const MailOption& option);
  // For those scripts: queues the other side's reply. Always false.
  bool SendReply(const std::string& replyId);

  std::string id;
  std::vector<std::string> fromProperties, toProperties, subjectProperties, bodyProperties;
  int usedOption = 0;
  bool seen = false;
  bool important = false;
  std::string version;  // empty: the mail has none
  int dutyNr = 1;
  int monthNr = 1;
  std::vector<MailAttachment> attachments;
  bool deleted = false;
  bool isOpened = false;
  std::shared_ptr<MailData> mailData;
  std::shared_ptr<MailInstance> inReplyTo;
};

}  // namespace corvantis
