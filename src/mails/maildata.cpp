#include "mails/maildata.h"

#include "content/people/persondetails.h"
#include "engine/base/type.h"
#include "model/catalogue/vehicleinstance.h"
#include "staff/gear/geartype.h"

namespace corvantis {

void MailData::Describe(engine::Members<MailData>& m) {
  using C = MailData;
  m("campaign", &C::campaign)("player", &C::player)("boss", &C::boss)("articleSender", &C::articleSender);
  m("sender", &C::sender)("person1", &C::person1)("randomTeamMember", &C::randomTeamMember);
  m("title", &C::title)("attachmentFilePath", &C::attachmentFilePath);
  m("vehicleInstance", &C::vehicleInstance)("gearTypes", &C::gearTypes);
}

}  // namespace corvantis
