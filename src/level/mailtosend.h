#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/members.h"

namespace corvantis {

struct MailData;
class MailInstance;
struct MailType;

// A mail that waits for the next delivery.
struct MailToSend {
  static constexpr const char* typeName = "MailToSend";
  static void Describe(engine::Members<MailToSend>& members);

  std::shared_ptr<MailType> mail;
  std::shared_ptr<MailData> data;
  std::shared_ptr<MailInstance> inReplyTo = {};
  std::string version = {};  // chosen when it is delivered; not saved
};

// None where the content lacks the mail, or nobody is there to write it.
using OptionalMail = std::optional<MailToSend>;

}  // namespace corvantis
