#pragma once
#include <memory>
#include <optional>
#include <string>

namespace corvantis {

struct MailData;
class MailInstance;
struct MailType;

// A mail that waits for the next delivery.
struct MailToSend {
  std::shared_ptr<const MailType> mail;
  std::shared_ptr<MailData> data;
  std::shared_ptr<MailInstance> inReplyTo = {};
  std::string version = {};  // chosen when it is delivered
};

// None where the content lacks the mail, or nobody is there to write it.
using OptionalMail = std::optional<MailToSend>;

}  // namespace corvantis
