#include "flow/scriptcheck.h"

#include <algorithm>
#include <set>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/graphics/stringtosprite.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "incidents/live/incidentinstance.h"
#include "scenarios/incidentfunclibrary.h"

namespace corvantis {
namespace {

bool IsOffered(const ScriptDeed& call) {
  return std::ranges::any_of(IncidentInstance::TypesWithFunctions(), [&](const engine::Type* type) {
    const engine::Function* function = type->FindFunction(call.name);
    return function && function->parameters.size() == call.values.size();
  });
}

class ScriptCheck {
 public:
  ScriptCheck(const IncidentType& type, const IncidentTypes& all, const StringNiceDictionary& texts)
      : type_(type), texts_(texts) {
    AddScenesOf(type);
    if (const std::string& shared = Config::instance().devConfig.incidents->genericScenesIncidentId; all.Has(shared))
      AddScenesOf(*all.GetIncidentTypeByID(shared));
    ForEachElement([this](const auto& element) { elements_.insert(element.id); });
  }

  void Run() const {
    ForEachElement([this](const auto& element) { Check(element); });
  }

 private:
  struct Rule {
    std::string_view name;  // of the function or the member
    size_t value;           // which of those that it is given
    bool (ScriptCheck::*isKnown)(const std::string& id) const;
    std::string_view mistake;
  };
  static const Rule RULES[];

  void AddScenesOf(const IncidentType& type) {
    for (const IncidentSceneTemplate& scene : type.scenes) scenes_.insert(scene.id);
  }

  void ForEachElement(const auto& visit) const {
    for (const IncidentSceneTemplate& scene : type_.scenes) {
      visit(scene);
      for (const auto& [name, list] : IncidentSceneTemplate::ELEMENT_LISTS) std::ranges::for_each(scene.*list, visit);
    }
    if (!type_.dialog) return;
    std::ranges::for_each(type_.dialog->options, visit);
    std::ranges::for_each(type_.dialog->dialogTimers, visit);
  }

  void Check(const GenericIncidentElementTemplate& element) const;

  bool IsAction(const std::string& id) const { return IncidentFuncLibrary::HasAction(id); }
  bool IsScene(const std::string& id) const { return scenes_.contains(id); }
  bool IsElement(const std::string& id) const { return elements_.contains(id); }
  bool IsReportLine(const std::string& id) const {
    return HasText(engine::Format("incident.{0}.aar.{1}", type_.id, id), texts_);
  }
  bool IsWorkIcon(const std::string& id) const {
    return AssetTableLibrary::instance->stringToSprite.SpriteContains(WORK_PICTURES_FOLDER + id);
  }
  bool IsMapIcon(const std::string& id) const { return AssetTableLibrary::instance->sceneTypeIcons.GetOverride(id); }
  bool IsWeapon(const std::string& id) const {
    return std::ranges::any_of(GameContent::instance().GetAllEquipment(),
                               [&](const auto& piece) { return piece->id == id; });
  }

  const IncidentType& type_;
  const StringNiceDictionary& texts_;
  std::set<std::string> scenes_, elements_;
};

constexpr std::string_view NO_SCENE = "there is no scene \"{0}\"";
constexpr std::string_view NO_REPORT_LINE = "no language file has the report's line \"{0}\"";

const ScriptCheck::Rule ScriptCheck::RULES[] = {
    {"Action", 0, &ScriptCheck::IsAction, "there is no action \"{0}\""},
    {"SpawnScene", 0, &ScriptCheck::IsScene, NO_SCENE},
    {"SpawnSceneAtPosition", 0, &ScriptCheck::IsScene, NO_SCENE},
    {"SolveScene", 0, &ScriptCheck::IsScene, NO_SCENE},
    {"ChangeSearchWorkAmount", 0, &ScriptCheck::IsScene, NO_SCENE},
    {"searchSceneId", 0, &ScriptCheck::IsScene, NO_SCENE},
    {"AddAAR", 1, &ScriptCheck::IsScene, NO_SCENE},
    {"AddAAR", 0, &ScriptCheck::IsReportLine, NO_REPORT_LINE},
    {"AAR", 0, &ScriptCheck::IsReportLine, NO_REPORT_LINE},
    {"blockedBy", 0, &ScriptCheck::IsElement, "there is no element \"{0}\""},
    {"icon", 0, &ScriptCheck::IsWorkIcon, "no mod has the picture incidents/WorksIcons/{0}.png"},
    {"iconMap", 0, &ScriptCheck::IsMapIcon, "AssetTables/assetTables.xml has no icon \"{0}\""},
    {"weapon", 0, &ScriptCheck::IsWeapon, "there is no weapon \"{0}\""}};

void ScriptCheck::Check(const GenericIncidentElementTemplate& element) const {
  std::vector<ScriptDeed> deeds;
  for (const ExprParsedOrRaw* script : {&element.properties, &element.actionOnEnd, &element.actionOnIgnore})
    if (script->parsed) script->parsed->AddDeeds(deeds);
  for (const ScriptDeed& deed : deeds) {
    if (deed.isCall && !IsOffered(deed))
      engine::LogError(element.where + ": there is no function \"" + deed.name + "\" that takes as many values");
    for (const Rule& rule : RULES)
      if (rule.name == deed.name && rule.value < deed.values.size())
        for (const std::string& id : deed.values[rule.value])
          if (!id.empty() && !(this->*rule.isKnown)(id))
            engine::LogError(element.where + ": " + engine::Format(rule.mistake, id));
  }
}

}  // namespace

void CheckScripts(const IncidentType& type, const IncidentTypes& all, const StringNiceDictionary& texts) {
  ScriptCheck(type, all, texts).Run();
}

bool HasText(const std::string& key, const StringNiceDictionary& texts) {
  std::string text;
  return texts.contains(key) || LXManager::GetLocString(key, text);
}

}  // namespace corvantis
