/*
 * Gives an incident's scripts their functions. ScopeOf gathers the objects that a script can use,
 * Describe ties script names to methods, and most methods hand the request to the incident: to its
 * actions, its scenes or its location provider. Scene ids are looked up anew at each call. An id
 * that matches nothing is passed over by some functions, logged by others, and makes OpinionEffect
 * throw.
 */
#include "scenarios/incidentfunclibrary.h"

#include "city/citydatafunclibrary.h"
#include "city/location.h"
#include "content/incidents/templates.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/text/words.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/locationproviders.h"
#include "incidents/map/scene.h"
#include "level/economy/account.h"
#include "level/economy/scriptmoney.h"
#include "map/roads/navconnection.h"
#include "scenarios/dutystory.h"
#include "script/scripterror.h"
#include "script/scriptmeter.h"
#include "script/scriptvalues.h"
#include "units/chase/scenemovement.h"
#include "units/search/search.h"

namespace corvantis {
namespace {

bool AddMoneyForScript(float amount) {
  LevelDataHelper::AddMoneyReward(LevelDataHelper::AmountForScript(amount, true));
  return true;
}

// Two script names lead here. With no game running the request is dropped, and the script gets 0
// all the same.
int AskForBigFire() {
  if (GameManager::instance) GameManager::instance->story->BigFireAsked();
  return 0;
}

int LogType(const engine::Value& object) {
  engine::Log("Type: " + ScriptTypeName(object.GetType()));
  return 1;
}

// The incident's own scene, else another one's.
SceneMovement* FindMovement(const IncidentInstance& incident, const std::string& sceneId) {
  // Goes through the live scenes of the whole game, not just the incident's. A match that belongs
  // to the incident is returned at once; otherwise the first match of another incident is used.
  if (!GameManager::instance) return nullptr;
  SceneMovement* others = nullptr;
  for (const Scene* scene : GameManager::instance->sceneList) {
    SceneMovement* movement = scene->incidentScene->id == sceneId ? SceneMovement::Of(*scene) : nullptr;
    if (movement && scene->incidentInstance.get() == &incident) return movement;
    // The loop goes on after this, since the incident's own scene may come later in the list and
    // must win.
    if (!others) others = movement;
  }
  if (!others)
    engine::LogWarning(
        engine::Format("Couldn't find scene with id: {0} or scene don't contain sceneMovement script", sceneId));
  return others;
}

}  // namespace

// The function library and the element table refer into this incident and don't own it, so the
// scope must not be used once the incident is gone. shared_from_this also requires that a
// shared_ptr already owns the incident.
Scope IncidentInstance::ScopeOf(const std::vector<engine::Value>& invokers) {
  Scope scope = {engine::Value::Of(CityDataFuncLibrary())};
  scope.insert(scope.end(), invokers.begin(), invokers.end());
  scope.push_back(engine::Value::Of(shared_from_this()));
  scope.push_back(engine::Value::Of(IncidentFuncLibrary(*this)));
  scope.push_back(engine::Value::Of(&idToIncidentElement_));
  return scope;
}

const std::vector<const engine::Type*>& IncidentInstance::TypesWithFunctions() {
  using engine::TypeOf;
  // Built on the first call and kept, so the returned reference stays valid.
  static const std::vector<const engine::Type*> types = {&TypeOf<CityDataFuncLibrary>(), &TypeOf<IncidentScene>(),
                                                         &TypeOf<IncidentPerson>(), &TypeOf<Scene>(),
                                                         &TypeOf<IncidentFuncLibrary>()};
  return types;
}

void IncidentFuncLibrary::Describe(engine::Members<IncidentFuncLibrary>& m) {
  using L = IncidentFuncLibrary;
  // Registers with CALLABLE, which the names further down lack. The parameter is generic because
  // both methods and free functions go through it.
  const auto offer = [&](std::string_view name, auto function) { m.Function(name, function, engine::CALLABLE); };
  offer("SpawnScene", &L::SpawnScene);
  offer("SpawnSceneAtPosition", &L::SpawnSceneAtPosition);
  offer("SolveScene", &L::SolveScene);
  offer("SolveSceneSearchNotActivateSearchSceneId", &L::SolveSceneSearchNotActivateSearchSceneId);
  offer("ResolveRemainingSearches", &L::ResolveRemainingSearches);
  offer("ChangeSearchWorkAmount", &L::ChangeSearchWorkAmount);
  offer("StopSceneMovement", &L::StopSceneMovement);
  offer("IncreaseSceneMovement", &L::IncreaseSceneMovement);
  offer("AddAAR", &L::AddAAR);
  offer("SetBackgroundElement", &L::SetBackgroundElement);
  offer("SendMailFrom", &L::SendMailFrom);
  offer("AtPOI", &L::AtPOI);
  offer("AddMoney", &AddMoneyForScript);
  offer("LogType", &LogType);
  offer("SpawnBigFireEventFire", &AskForBigFire);
  offer("SpawnCampaignBigFireEventFire", &AskForBigFire);
  offer("Action", &L::Action);
  offer("DeactivateTimer", &L::DeactivateTimer);
  offer("FailDuty", &L::FailDuty);
  offer("PlayBackgroundSound", &L::PlayBackgroundSound);
  offer("SetBackgroundSound", &L::SetBackgroundSound);
  // These work too, but their use is logged.
  m.Function("SolveOrRemoveScene", &L::SolveScene).Function("FailScene", &L::FailScene);
  m.Function("OpinionEffect", &L::OpinionEffect).Function("IncreaseCorrectAnswer", &L::IncreaseCorrectAnswer);
  m.Function("GetIncidentType", &L::GetIncidentType);
  m.Function("GetPOI", &L::GetPOI).Function("GetRoadAtPosition", &L::GetRoadAtPosition);
}

int IncidentFuncLibrary::SpawnScene(Text sceneId) { return SpawnSceneAtPosition(sceneId, nullptr); }

int IncidentFuncLibrary::SpawnSceneAtPosition(Text sceneId, std::shared_ptr<Location> location) {
  constexpr size_t SCENE = 2000;  // it may bring scripts that bring more
  // Counted before the spawn, so that the cost is on the meter by the time the scene's own scripts
  // add theirs.
  ScriptMeter::Count(SCENE);
  incident_.onSceneSpawnAction(sceneId, std::move(location));
  return 0;
}

int IncidentFuncLibrary::SolveScene(Text sceneId) {
  incident_.onSceneSolveAction(sceneId);
  return 0;
}

int IncidentFuncLibrary::SolveSceneSearchNotActivateSearchSceneId(Text sceneId) {
  // The solve action takes only the scene's id, so this wish travels as a flag on the incident. It
  // must be up while the action runs and down again before the next solve. With an exception in
  // between it would stay up.
  incident_.skipSearchSceneId = true;
  SolveScene(sceneId);  // an event, which never throws
  incident_.skipSearchSceneId = false;
  return 0;
}

int IncidentFuncLibrary::FailScene(Text sceneId) {
  incident_.onSceneFailAction(sceneId);
  return 0;
}

int IncidentFuncLibrary::ResolveRemainingSearches() {
  // Walks a copy, because solving a search may change the incident's list of scenes and so break a
  // loop over the list itself.
  for (const auto& scene : std::vector(incident_.scenes))
    if (scene->searchArea > 0) scene->SolveSearches();
  return 0;
}

int IncidentFuncLibrary::ChangeSearchWorkAmount(Text sceneId, float value) {
  const auto data = incident_.FindScene(sceneId);
  if (!data) return 0;
  // The value is a difference, not a new total: 30 with a value of -10 becomes 20. A search that
  // is already live is given the same difference below, as it isn't reached by the change to the
  // scene's data.
  data->searchWork += value;
  if (const GameManager* game = GameManager::instance)
    for (const Scene* scene : game->sceneList)
      if (scene->incidentScene == data && scene->search) scene->search->ChangeTimeForCells(value);
  return 0;
}

int IncidentFuncLibrary::StopSceneMovement(Text sceneId) {
  if (SceneMovement* movement = FindMovement(incident_, sceneId)) movement->StopMoving();
  return 0;
}

// As with StopSceneMovement, this may reach another incident's scene when this one has no moving
// scene with that id.
int IncidentFuncLibrary::IncreaseSceneMovement(Text sceneId, float value) {
  if (SceneMovement* movement = FindMovement(incident_, sceneId)) movement->ChangeMaxSpeed(value);
  return 0;
}

int IncidentFuncLibrary::AddAAR(Text aar, Text sceneId) {
  if (const auto scene = incident_.FindScene(sceneId)) scene->AddAarReport(aar);
  return 0;
}

// 'opinionOnSuccess+=5', 'opinionOnIgnore=-10'
int IncidentFuncLibrary::OpinionEffect(Text statement, Text sceneId) {
  // Splits the statement at '=', so 'opinionOnSuccess+=5' gives 'opinionOnSuccess+' and '5'. The
  // last character of the left side then tells whether to add, subtract or replace. An unknown
  // scene or a missing number throws, while a name other than the two below changes nothing.
  const auto scene = incident_.FindScene(sceneId);
  const auto sides = engine::SplitWords(statement, "=");
  const auto number = engine::ToNumber<int>(sides.size() < 2 ? "" : engine::Trimmed(sides[1]));
  if (!scene || !number) throw ScriptError("'{0}' can't be applied to the scene '{1}'", statement, sceneId);
  // 1 for '+=', -1 for '-=' and 0 for a plain '='. Its absolute value is also the number of
  // characters to cut from the name.
  const int sign = sides[0].ends_with('+') - sides[0].ends_with('-');
  const std::string_view name = sides[0].substr(0, sides[0].size() - std::abs(sign));
  // Computed as a double so that the sum can't overflow an int before Saturated brings it back
  // into range. With 10 points, '-=4' gives 10 - 4 = 6, while '=-10' gives -10 whatever was there.
  const auto changed = [&](int points) { return sign ? Saturated(points + 1. * sign * *number) : *number; };
  if (name == "opinionOnSuccess") scene->SetOpinionOnSuccess(changed(scene->OpinionOnSuccess()));
  if (name == "opinionOnIgnore") scene->opinionOnIgnore = changed(scene->opinionOnIgnore);
  return 0;
}

// False either when the scene is missing, which is logged, or when the scene itself refuses the
// element.
bool IncidentFuncLibrary::SetBackgroundElement(Text sceneId, Text element, float value) {
  const auto scene = incident_.FindScene(sceneId);
  if (!scene) engine::LogWarning(engine::Format("No scene with id = '{0}' in SetBackgroundElement", sceneId));
  return scene && scene->SetBackgroundElement(element, value);
}

bool IncidentFuncLibrary::SendMailFrom(Text mailId, Text senderId) {
  // The first person with the sender's id decides the result. If that one's SendMail gives false,
  // no further person is tried.
  for (const auto& scene : incident_.scenes)
    for (const auto& person : scene->ItemsOf<IncidentPerson>())
      if (person->id == senderId) return person->SendMail(mailId);
  return false;
}

SceneType IncidentFuncLibrary::GetIncidentType() { return incident_.GetIncidentType(); }

std::shared_ptr<Location> IncidentFuncLibrary::GetPOI(PoiType type) { return incident_.locationProvider->GetPOI(type); }

std::shared_ptr<NavConnection> IncidentFuncLibrary::GetRoadAtPosition(engine::Vector3 position) {
  return incident_.locationProvider->GetRoadAtPosition(position);
}

std::shared_ptr<Location> IncidentFuncLibrary::AtPOI(Text poiType) {
  const auto type = PoiTypeNamed(poiType);
  if (!type) throw ScriptError("There is no PoiType of type {0}", poiType);
  const auto location = GetPOI(*type);
  // A script gets a placeholder of the wanted type instead of null, so it can go on using the
  // result. Only a name that is no PoiType throws.
  return location ? location : std::make_shared<Location>(nullptr, PoiInfo::UNKNOWN, *type);
}

}  // namespace corvantis
