#include "incidents/live/incidentinstance.h"

#include "city/cityarea.h"
#include "content/incidents/incidenttype.h"
#include "core/collections/random.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/locationproviders.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/stats/statistics.h"

namespace corvantis {
namespace {

using engine::Value;

int CountWordings(const IncidentType& type) {
  int count = 1;
  std::string text;
  while (LXManager::TryGet(engine::Format("incident.{0}.description.{1}", type.id, count + 1), text)) ++count;
  return count;
}

// They take turns, so that a duty shows one again only after all the others.
int NextWording(const IncidentType& type) {
  const LevelData* level = LevelDataHelper::GetLevelData();
  if (!level || !level->activeStatistics) return 1;
  return 1 + (level->dutyNumber + level->activeStatistics->GetTypeOccurrences(type.id)) % CountWordings(type);
}

std::shared_ptr<ILocationProvider> DefaultProvider(const IncidentType& type, std::shared_ptr<District> district) {
  const auto city = GameManager::instance ? GameManager::instance->cityArea : nullptr;
  if (city && !district) {
    CityArea::DistrictList fitting = city->districts;
    std::erase_if(fitting, [&](const auto& one) { return !type.FitsIn(*one); });
    district = RandomElementOrDefault(fitting);
  }
  return std::make_shared<CityLocationProvider>(city, district);
}

}  // namespace

void IncidentInstance::Describe(engine::Members<IncidentInstance>& m) {
  m("opinionEffect", &IncidentInstance::opinionEffect);
  m("Scenes", &IncidentInstance::scenes)("Failed", &IncidentInstance::failed);
  m.Property("conversation", &IncidentInstance::conversation);
  m.Property("Type", [](const IncidentInstance* incident) { return incident->type.get(); });
  m.Property("Dialog", [](const IncidentInstance* incident) { return incident->dialog.get(); });
  m.Property("IsScenario", [](const IncidentInstance* incident) { return bool(incident->type->isScenario); });
}

std::shared_ptr<IncidentInstance> IncidentInstance::Builder::Build(bool breakOnFail) const {
  const auto instance =
      std::make_shared<IncidentInstance>(type, locationProvider ? locationProvider : DefaultProvider(*type, district));
  instance->CreateScenes(breakOnFail);
  if (instance->failed) return nullptr;
  if (type->dialog) instance->CreateConversation();
  return instance;
}

IncidentInstance::IncidentInstance(std::shared_ptr<const IncidentType> type,
                                   std::shared_ptr<ILocationProvider> locationProvider)
    : type(std::move(type)), locationProvider(std::move(locationProvider)), wording(NextWording(*this->type)) {}

std::string IncidentInstance::Title() const { return TextOf(engine::Format("incident.{0}.{0}", type->id)); }

std::string IncidentInstance::TextIn(int wording, const std::string& key) {
  const std::string worded = engine::Format("{0}.{1}", key, wording);
  std::string text;
  return LXManager::Get(LXManager::TryGet(worded, text) ? worded : key);
}

void IncidentInstance::CreateScenes(bool breakOnFail) {
  for (size_t i = 0; i < type->scenes.size(); ++i) AddScene(type, i);
  for (const auto& scene : scenes)
    if (!InitScene(*scene) && breakOnFail) {
      engine::Log(engine::Format("Couldn't find location needed to start incident: {0}", scene->id));
      failed = true;
      return;
    }
}

IncidentScene& IncidentInstance::AddScene(const std::shared_ptr<const IncidentType>& definedBy, size_t index) {
  const auto& scene = scenes.emplace_back(std::make_shared<IncidentScene>(definedBy, index));
  AddIdMapping(scene->sceneTemplate.id, Value::Of(scene));
  return *scene;
}

bool IncidentInstance::InitScene(IncidentScene& scene) {
  const bool isPlaced = scene.Init(*this);
  for (const auto& item : scene.onsiteItems) AddIdMapping(scene.id + "_" + item->id, Value::Of(item));
  return isPlaced;
}

std::shared_ptr<IncidentScene> IncidentInstance::AddSceneFrom(const std::shared_ptr<const IncidentType>& other,
                                                              std::string_view id) {
  const auto source = std::ranges::find(other->scenes, id, &IncidentSceneTemplate::id);
  if (source == other->scenes.end()) return nullptr;
  IncidentScene& scene = AddScene(other, source - other->scenes.begin());
  InitScene(scene);
  return scene.shared_from_this();
}

std::shared_ptr<IncidentScene> IncidentInstance::FindScene(std::string_view id) const {
  const auto found = std::ranges::find(scenes, id, &IncidentScene::id);
  return found == scenes.end() ? nullptr : *found;
}

SceneType IncidentInstance::GetIncidentType() const {
  SceneType all = SceneType::UNKNOWN;
  for (const auto& scene : scenes) {
    if (scene->isCallerScene) return SceneType::UNKNOWN;
    all = all | scene->finalSceneType;
  }
  return all;
}

void IncidentInstance::StartDialogTimers() {
  for (int number = 0; const auto& timer : dialogTimers) timer->Spawn(*this, ++number);
}

void IncidentInstance::AddIdMapping(const std::string& id, Value object) {
  if (!id.empty()) idToIncidentElement_.insert_or_assign(id, std::move(object));
}

void IncidentInstance::Exec(const Value& invoker, const ExprParsedOrRaw& script) { Run({invoker}, script); }

void IncidentInstance::Exec(const Value& invoker, const Value& invoker2, const ExprParsedOrRaw& script) {
  Run({invoker, invoker2}, script);
}

void IncidentInstance::Run(const std::vector<Value>& invokers, const ExprParsedOrRaw& script) {
  if (script.raw.empty() || areScriptsStopped_) return;
  const auto self = shared_from_this();  // the script may end the duty
  const ScriptMeter meter(&leftForScripts_);
  try {
    if (IsError(script.Run(ScopeOf(invokers))))
      engine::LogError(engine::Format("{0}: Script execution error in: {1}", script.id, script.raw));
  } catch (const std::exception& failure) {
    if (std::exchange(areScriptsStopped_, leftForScripts_ == 0)) return;  // by one that this one ran
    engine::LogError(engine::Format("{0}: Script exception at {1} incident: {2}, offending expression {3}", script.id,
                                    type->id, failure.what(), script.raw));
  }
}

}  // namespace corvantis
