/*
 * Names the members of a mail and its parts for reading them from XML. The parts nest: a mail
 * holds versions of its content, attachments and up to three options, each described by its own
 * type.
 */
#include "catalogue/mailtype.h"

#include "engine/base/type.h"

namespace corvantis {

void MailAttachment::Describe(engine::Members<MailAttachment>& m) { m("id", &MailAttachment::id); }

void MailContent::Describe(engine::Members<MailContent>& m) {
  m("id", &MailContent::id)("attachments", &MailContent::attachments).Xml("attachment").XmlFlat();
}

void MailOption::Describe(engine::Members<MailOption>& m) { m("actionOnSend", &MailOption::actionOnSend); }

void MailType::Describe(engine::Members<MailType>& m) {
  using C = MailType;
  // The id is required because MailListData tells duplicates by it and GameContent finds mails by
  // it.
  m("id", &C::id).XmlRequired()("properties", &C::properties)("content", &C::content).XmlFlat();
  m("priority", &C::priority)("important", &C::important)("chance", &C::chance);
  m("iconId", &C::iconId)("repeat", &C::repeat)("career", &C::career);
  m("attachments", &C::attachments).Xml("attachment").XmlFlat();
  // Each option is optional, so a mail without answers leaves all three empty.
  m("option1", &C::option1)("option2", &C::option2)("option3", &C::option3);
}

}  // namespace corvantis
