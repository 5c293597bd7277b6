#include "calls/legacycalls.h"

#include <boost/algorithm/string/replace.hpp>
#include <sstream>

#include "engine/data/xml.h"

namespace corvantis {
namespace {

void RenewScript(pugi::xml_attribute script) {
  std::string text = script.value();
  if (text.find("->active") != text.npos)
    boost::replace_all(text, "->active", ".isActive");
  else
    boost::replace_all(text, "actionHangup", "Action(Hangup)");
  script = text.c_str();
}

}  // namespace

std::string ParseLegacyConversation(std::string text, const std::string& fileName) {
  if (text.find("<conversations") == text.npos) return text;
  engine::XmlFile file(text, fileName);
  pugi::xml_node root = file.Root();
  const pugi::xml_node wrapper = root.first_child();
  if (wrapper.name() != std::string_view("conversations")) return text;
  pugi::xml_node incident = root.prepend_copy(wrapper.first_child());
  incident.set_name("incident");
  root.remove_child(wrapper);
  for (const pugi::xpath_node& script : incident.select_nodes("*/*/@actionOnEnd")) RenewScript(script.attribute());
  std::ostringstream renewed;
  root.print(renewed);
  return renewed.str();
}

}  // namespace corvantis
