/*
 * Describes the data common to everything that can be bought, to which derived types add their own
 * through Base, and makes the tooltip.
 */
#include "catalogue/managementobject.h"

#include "engine/base/type.h"
#include "engine/text/utf8.h"

namespace corvantis {

void ManagementObject::Describe(engine::Members<ManagementObject>& m) {
  using O = ManagementObject;
  m("Id", &O::id).Xml("id")("Name", &O::name)("Description", &O::description);
  // Only the service and the price are marked as required here.
  m("Type", &O::type).Xml("type").XmlRequired()("Price", &O::price).Xml("price").XmlRequired();
  m("IconName", &O::iconName);
}

std::string ManagementObject::GetToolTip() const { return engine::ToUpper(description); }

}  // namespace corvantis
