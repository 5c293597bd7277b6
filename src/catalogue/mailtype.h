#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct MailAttachment {
  static constexpr const char* typeName = "MailAttachment";
  static void Describe(engine::Members<MailAttachment>& members);

  std::string id;  // of a picture
};

// One version of a mail's text.
struct MailContent {
  static constexpr const char* typeName = "MailContent";
  static void Describe(engine::Members<MailContent>& members);

  std::string id;
  std::vector<MailAttachment> attachments;
};

// An answer that the player can send.
struct MailOption {
  static constexpr const char* typeName = "MailOption";
  static void Describe(engine::Members<MailOption>& members);

  std::string actionOnSend;  // a script
};

// A mail as the content defines it. Its texts stand in the language files under "mailTypes.<id><.version>.<section>".
struct MailType {
  static constexpr const char* typeName = "MailType";
  static void Describe(engine::Members<MailType>& members);

  std::string id;
  std::string properties;  // a script that sets the members below when the file is read
  std::vector<MailContent> content;
  float priority = 0;  // see MailBox
  bool important = false;
  float chance = 0;  // per cent
  std::string iconId;
  bool repeat = false;
  bool career = false;                      // in the campaign alone
  std::vector<MailAttachment> attachments;  // of every version
  std::optional<MailOption> option1, option2, option3;

  const std::optional<MailOption>& Option(int number) const {
    return number == 1 ? option1 : number == 2 ? option2 : option3;
  }
};

}  // namespace corvantis
