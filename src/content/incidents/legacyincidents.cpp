#include "content/incidents/legacyincidents.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "content/incidents/incidenttype.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"

namespace corvantis {
namespace {

using engine::Format;

constexpr int MOST_LEGACY_PEOPLE = 100;  // of a kind

struct LegacyWork {
  const char *attribute, *properties;
  ElementTemplates IncidentSceneTemplate::*list;
};
constexpr LegacyWork LEGACY_WORKS[] = {
    {"techwork", "workAmount = {0}; onsiteItemType= TECH;", &IncidentSceneTemplate::techWork},
    {"firework", "workAmount = {0}; onsiteItemType= FIRE;", &IncidentSceneTemplate::fireWork},
    {"bombwork", "workAmount = {0}; onsiteItemType = BOMB;", &IncidentSceneTemplate::defuseBombWork}};

bool HasPart(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

std::string LegacyId(std::string id) {
  constexpr std::string_view DROPPED = "rep_";
  for (size_t at = 0; (at = id.find(DROPPED, at)) != id.npos;) id.erase(at, DROPPED.size());
  return "legacy911_" + id;
}

// The first kind of place with this in its name.
std::string LegacyPlace(std::string_view part) {
  for (const engine::Enumerator& type : EnumeratorsOf(PoiType{}))
    if (const std::string name = engine::ToLower(type.name); !part.empty() && HasPart(name, part)) return name;
  return "building";
}

struct LegacyEntry {
  pugi::xml_node element;
  std::string where;

  bool Has(const char* name) const { return !element.attribute(name).empty(); }
  std::string Text(const char* name) const { return element.attribute(name).value(); }
  std::vector<std::string> List(const char* name) const { return std::vector(Text(name).empty() ? 0 : 1, Text(name)); }

  template <class T = float>
  T Number(const char* name) const {
    const auto number = engine::ToNumber<T>(Text(name));
    if (number && std::isfinite(*number)) return *number;
    throw std::invalid_argument(Format("{0}: {1} is \"{2}\", expected a number", where, name, Text(name)));
  }

  GenericIncidentElementTemplate Element(std::string id, std::string properties) const {
    return {.id = std::move(id), .properties = ExprParsedOrRaw::Make(where, std::move(properties)), .where = where};
  }

  ElementTemplates People(const char* name, const std::string& properties) const {
    const int count = Number<int>(name);
    if (count < 0 || count > MOST_LEGACY_PEOPLE)
      throw std::invalid_argument(Format("{0}: {1} is {2}, expected 0 to {3}", where, name, count, MOST_LEGACY_PEOPLE));
    ElementTemplates people;
    for (int i = 0; i < count; ++i) people.push_back(Element(name + std::to_string(i), "isActive=1;" + properties));
    return people;
  }

  std::string SuspectScript() const {
    std::string script;
    if (Has("billRange"))
      script += Format("bill = [{0}, {1}];", Number("bill"), Number("bill") + Number("billRange"));
    else if (Has("bill"))
      script += Format("bill = {0};", Text("bill"));
    if (Has("prisonChance"))
      script += Format(Number("prisonChance") == 1 ? "prison = 1;" : "prison = [0 , {0}];", Number("prisonChance"));
    if (Has("fightRisk")) script += Format("aggressiveness = [0, {0}];", Text("fightRisk"));
    if (Has("criminalsArmed"))
      script += Format("weapon = [{0}:e_fist | {1}:e_pistol];", 1 - Number("criminalsArmed"), Number("criminalsArmed"));
    return script;
  }

  // They replace those that an earlier attribute of the same kind gave.
  void SetElements(IncidentSceneTemplate& scene, const char* name) const {
    const auto work = std::ranges::find_if(LEGACY_WORKS, [&](auto& kind) { return HasPart(name, kind.attribute); });
    const char* health = name == std::string_view("injuriedLight") ? "[0.5, 0.9]" : "[0.1, 0.5]";
    if (HasPart(name, "criminalsNumber"))
      scene.suspects = People(name, SuspectScript());
    else if (HasPart(name, "injuried"))
      scene.injured = People(name, Format("onsiteItemType = INJURED;hp = {0};", health));
    else if (work != std::end(LEGACY_WORKS))
      scene.*work->list = {Element("", Format(work->properties, Text(name)))};
  }

  IncidentSceneTemplate OnlyScene(std::string id) const {
    const std::string properties = Format("isActive=1;location = AtPOI({0});", LegacyPlace(Text("poi")));
    IncidentSceneTemplate scene{Element(std::move(id), properties)};
    for (const pugi::xml_attribute attribute : element.attributes()) SetElements(scene, attribute.name());
    return scene;
  }
};

}  // namespace

pugi::xml_node LegacyEntries(const engine::XmlFile& file) {
  const pugi::xml_node first = file.Root().first_child();
  return first.name() == std::string_view("reportTypes") ? first : pugi::xml_node();
}

std::shared_ptr<IncidentType> ReadLegacyIncident(const engine::XmlFile& file, pugi::xml_node element) {
  if (element.type() != pugi::node_element)
    throw std::invalid_argument(file.Where(element.parent()) + ": a text, expected only elements");
  const LegacyEntry entry{element, file.Where(element)};
  const auto type = std::make_shared<IncidentType>();
  type->id = LegacyId(entry.Text("id"));
  type->where = entry.where;
  type->type = entry.List("type");
  type->tag = entry.List("tag");
  type->parsedTags = ParsedIncidentTags(type->tag, type->where);
  type->timeToReact = entry.Number("timeToReact");
  type->opinionEffect = entry.Number("opinionEffect");
  type->popularity = entry.Number("popularity");
  type->visibility = entry.Number("visibility");
  type->searchSize = entry.Number<int>("searcharea");
  type->scenes = {entry.OnlyScene(type->id + "_scene")};
  return type;
}

}  // namespace corvantis
