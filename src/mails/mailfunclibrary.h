#pragma once
#include "engine/base/members.h"

namespace corvantis {

// The functions that the placeholders of a mail may call: {{MailAddress($sender.fullName)}}.
struct MailFuncLibrary {
  static constexpr const char* typeName = "MailFuncLibrary";
  static void Describe(engine::Members<MailFuncLibrary>& members);
};

}  // namespace corvantis
