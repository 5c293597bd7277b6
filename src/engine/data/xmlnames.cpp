/*
 * Derives element names from types, decides which members a document may hold, and finds the item
 * that an element's name chooses.
 */
#include "engine/data/xmlnames.h"

namespace engine {

std::string XmlNameOf(const Type& type) {
  switch (type.kind) {
    case Kind::BOOL:
      return "boolean";
    case Kind::INT:
      return type.size == 8 ? "long" : "int";
    case Kind::FLOAT:
      return type.size == 8 ? "double" : "float";
    case Kind::TEXT:
      return "string";
    case Kind::ENUM:
      return "value";
    case Kind::LIST: {
      // The entry's name gets a capital: a list of 32-bit integers is "ArrayOfInt", and a list of
      // such lists "ArrayOfArrayOfInt".
      std::string name = XmlNameOf(type.element());
      if (name[0] >= 'a' && name[0] <= 'z') name[0] -= 'a' - 'A';
      return "ArrayOf" + name;
    }
    case Kind::MAP:
      return "map";
    case Kind::CLASS:
      return std::string(type.xmlName.empty() ? type.name : type.xmlName);
    default:
      // The remaining kinds have no name of their own and go by the type of their element.
      return XmlNameOf(type.element());
  }
}

bool IsInXml(const Member& member) {
  return member.saved || member.xmlText || member.xmlAttribute || member.xmlFlat || !member.xmlName.empty() ||
         !member.xmlItems.empty();
}

const Member::XmlItem* XmlItemNamed(const Member& member, std::string_view element) {
  for (const Member::XmlItem& item : member.xmlItems)
    if (item.element == element) return &item;
  return nullptr;
}

}  // namespace engine
