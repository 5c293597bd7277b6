#include "content/incidents/incidentfiles.h"

#include <algorithm>
#include <stdexcept>

#include "city/citydatafunclibrary.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "content/incidents/incidenttype.h"
#include "engine/data/longestid.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/text/format.h"
#include "engine/text/words.h"
#include "level/weatherforecast.h"

namespace corvantis {
namespace {

using engine::Value;

// What the script of a whole list sees of the game.
struct ExpressionsData {
  static constexpr const char* typeName = "ExpressionsData";
  static void Describe(engine::Members<ExpressionsData>& m) { m("weather", &ExpressionsData::weather); }

  std::shared_ptr<WeatherForecast> weather;
};

// Scripts fail long after their file is closed, so every element takes its line along.
void NoteLines(const engine::XmlFile& file, pugi::xml_node root) {
  for (const pugi::xpath_node& found : root.select_nodes(".//*[@*]"))
    found.node().append_attribute("where") = file.Where(found.node()).c_str();
}

template <class List>
List ReadList(std::string_view text, const std::string& fileName) {
  if (text.size() > engine::LARGEST_TEXT) throw std::invalid_argument(fileName + ": the file is too large");
  engine::XmlFile file(text, fileName);
  file.derivedClasses = false;
  NoteLines(file, file.Root());
  List list;
  engine::ReadXml(engine::TypeOf<List>(), &list, file);
  engine::Log(file.problems);
  return list;
}

void ParseScripts(GenericIncidentElementTemplate& element) {
  for (ExprParsedOrRaw* script : {&element.properties, &element.actionOnEnd, &element.actionOnIgnore})
    *script = ExprParsedOrRaw::Make(element.where, script->raw);
}

// A scene that is searched for has this one work, whatever its file says.
void CheckSearch(IncidentSceneTemplate& scene) {
  for (const std::string_view statement : engine::SplitWords(scene.properties.raw, ";")) {
    if (statement.find("searchWork") == statement.npos) continue;
    const auto sides = engine::SplitWords(statement, "=");
    const auto amount = engine::ToNumber<int>(sides.size() < 2 ? "" : engine::Trimmed(sides[1]));
    if (!amount) throw std::invalid_argument(scene.where + ": searchWork must be set to a whole number");
    const std::string properties = engine::Format("isActive=1;workAmount = {0}; onsiteItemType= SEARCH;", *amount);
    if (*amount > 0) scene.searchWork = {{.id = "searchWork", .properties = {.raw = properties}, .where = scene.where}};
  }
}

void PrepareScene(IncidentSceneTemplate& scene) {
  CheckSearch(scene);
  ParseScripts(scene);
  for (const auto& [name, list] : IncidentSceneTemplate::ELEMENT_LISTS)
    std::ranges::for_each(scene.*list, ParseScripts);
}

void CheckPoiType(const std::string& poi, const std::string& incidentId) {
  if (poi.empty() || engine::EnumeratorNamed<PoiType>(poi)) return;
  const std::string place = poi + ", error for incident " + incidentId;
  if (engine::EnumeratorNamed<PoiType>(engine::Trimmed(poi)))
    engine::LogWarning("Trim poiType for incydent " + place);
  else if (PoiTypeNamed(poi))
    engine::LogWarning("ToUpper poiType for incydent " + place);
  else if (!Config::instance().devConfig.optimizationConfig->hideDebugAnoyingLogs)
    engine::LogError("There is no PoiType of type " + place);
}

// All of them are on the map at once.
void CheckParts(const IncidentType& type) {
  constexpr size_t MOST_PARTS = 300;
  size_t parts = type.scenes.size();
  for (const IncidentSceneTemplate& scene : type.scenes)
    for (const auto& [name, list] : IncidentSceneTemplate::ELEMENT_LISTS) parts += (scene.*list).size();
  if (parts > MOST_PARTS)
    throw std::invalid_argument(
        engine::Format("it has {0} scenes, people and works, expected at most {1}", parts, MOST_PARTS));
}

// The statistics of each duty hold them, as long as a career lasts. Scripts may have set them.
void CheckIds(const IncidentType& type) {
  constexpr size_t MOST_CATEGORIES = 20;
  const auto isLong = [](const std::string& id) { return id.size() > engine::LONGEST_ID; };
  if (isLong(type.id) || std::ranges::any_of(type.type, isLong) || type.type.size() > MOST_CATEGORIES)
    throw std::invalid_argument(
        engine::Format("expected an id of at most {0} bytes, and {1} categories that are no longer", engine::LONGEST_ID,
                       MOST_CATEGORIES));
}

void PrepareType(IncidentType& type) {
  CheckParts(type);
  CityDataFuncLibrary city;
  for (const ExprParsedOrRaw* script : {&type.properties, &type.actionOnEnd})
    if (IsError(script->Run({Value::Of(&type), Value::Of(&city)})))
      engine::LogError(engine::Format("{0}: Script execution error in: {1}", type.where, script->raw));
  CheckIds(type);
  type.parsedTags = ParsedIncidentTags(type.tag, type.where);
  for (IncidentSceneTemplate& scene : type.scenes) {
    PrepareScene(scene);
    CheckPoiType(scene.poiType, type.id);
  }
  if (!type.dialog) return;
  std::ranges::for_each(type.dialog->options, ParseScripts);
  std::ranges::for_each(type.dialog->dialogTimers, ParseScripts);
}

void PrepareTypes(std::vector<std::shared_ptr<IncidentType>>& types) {
  for (auto& type : types) try {
      PrepareType(*type);
    } catch (const std::exception& failure) {
      engine::LogError(
          engine::Format("{0}: Cannot initialize incident {1}: {2}", type->where, type->id, failure.what()));
      type = nullptr;
    }
  std::erase(types, nullptr);
}

}  // namespace

void IncidentTypeList::Describe(engine::Members<IncidentTypeList>& m) {
  using L = IncidentTypeList;
  m.XmlElement("incidentTypes")("id", &L::id)("properties", &L::properties).NotSaved("active", &L::active);
  m("incident", &L::items).XmlFlat();
}

IncidentTypeList IncidentTypeList::FromString(std::string_view text, const std::string& fileName,
                                              std::shared_ptr<WeatherForecast> weather) {
  auto list = ReadList<IncidentTypeList>(text, fileName);
  RunScript({Value::Of(CityDataFuncLibrary()), Value::Of(&list), Value::Of(ExpressionsData{std::move(weather)})},
            list.properties);
  if (!list.active) {
    engine::Log("Skipping inactive incident list");
    list.items.clear();
  }
  PrepareTypes(list.items);
  return list;
}

void IncidentListData::Describe(engine::Members<IncidentListData>& m) {
  m.XmlElement("data")("id", &IncidentListData::id)("incident", &IncidentListData::items).XmlFlat();
}

IncidentListData IncidentListData::FromString(std::string_view text, const std::string& fileName) {
  auto list = ReadList<IncidentListData>(text, fileName);
  PrepareTypes(list.items);
  return list;
}

}  // namespace corvantis
