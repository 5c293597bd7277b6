// What members and classes are called in XML documents.
#pragma once
#include <string>

#include "engine/base/type.h"

namespace engine {

// The element that stands for a value of this type where no member names it: the class's, "string", "ArrayOfString".
std::string XmlNameOf(const Type& type);

inline std::string_view XmlNameOf(const Member& member) {
  return member.xmlName.empty() ? member.name : member.xmlName;
}

// Members that aren't saved stand in documents where their description says so.
bool IsInXml(const Member& member);

// The entry of a list that the element stands for; null for others.
const Member::XmlItem* XmlItemNamed(const Member& member, std::string_view element);

}  // namespace engine
