#pragma once
#include <memory>
#include <string>

#include "level/mailtosend.h"

namespace corvantis::MailGenerator {

// Adds the people of the current level to the data. None for an id that the catalogue lacks.
OptionalMail NewMailToSend(const std::string& id, MailData data);

// Finds a sender where the mail has none, and runs the placeholders of its texts. One that fails shows as "!!{{…}}!!".
std::shared_ptr<MailInstance> GenerateMailInstance(const MailToSend& mail, int dutyNr, int monthNr);

}  // namespace corvantis::MailGenerator
