// An attribute of a layout file or of a style, and where it stands.
#pragma once
#include <string>
#include <vector>

namespace pugi {
class xml_node;
}

namespace engine {

class XmlFile;

struct LayoutAttribute {
  std::string name, value;
  std::string source;  // "file:line"
};

std::vector<LayoutAttribute> AttributesOf(const XmlFile& file, const pugi::xml_node& element);

}  // namespace engine
