/*
 * Copies the attributes of an XML element in their order, each with its place in the file for
 * later reports.
 */
#include "engine/ui/layout/layoutattribute.h"

#include "engine/data/xml.h"

namespace engine {

std::vector<LayoutAttribute> AttributesOf(const XmlFile& file, const pugi::xml_node& element) {
  std::vector<LayoutAttribute> attributes;
  for (const pugi::xml_attribute& attribute : element.attributes())
    attributes.push_back({attribute.name(), attribute.value(), file.Where(attribute)});
  return attributes;
}

}  // namespace engine
