/*
 * Registers the fields by the names that placeholders in mail texts use, so a name changed here no
 * longer matches the texts that read it, even if the C++ field stays the same.
 */
#include "mails/maildata.h"

#include "catalogue/gear/geartype.h"
#include "content/people/persondetails.h"
#include "engine/base/type.h"
#include "staff/vehicleinstance.h"

namespace corvantis {

void MailData::Describe(engine::Members<MailData>& m) {
  using C = MailData;
  m("campaign", &C::campaign)("player", &C::player)("boss", &C::boss)("articleSender", &C::articleSender);
  m("sender", &C::sender)("person1", &C::person1)("randomTeamMember", &C::randomTeamMember);
  m("title", &C::title)("attachmentFilePath", &C::attachmentFilePath);
  m("vehicleInstance", &C::vehicleInstance)("gearTypes", &C::gearTypes);
}

}  // namespace corvantis
