// How a scene is made from its template.
#include "city/location.h"
#include "content/incidents/incidenttype.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/locationproviders.h"
#include "incidents/map/scenehints.h"
#include "map/roads/navconnection.h"

namespace corvantis {
namespace {

// Holds a new element until its script may run. `properties` refers into the scene's template,
// which stays alive because the scene owns its type.
struct NewElement {
  std::shared_ptr<IncidentElementBase> element;
  const ExprParsedOrRaw& properties;
};

// Puts each element both into the scene's own list for its kind and into `created`, whose order
// the later passes follow. The id is taken here because CreateElements registers the elements by
// it before running scripts.
template <class Element, class List>
void CreateAll(const ElementTemplates& templates, List& list, std::vector<NewElement>& created) {
  for (const GenericIncidentElementTemplate& source : templates) {
    const auto element = std::make_shared<Element>();
    element->TakeIdAndActions(source);
    list.push_back(element);
    created.push_back({element, source.properties});
  }
}

// The order of these calls is the order in which the scripts run: a suspect's comes before a
// waypoint's, a bomb's comes last.
std::vector<NewElement> CreateElementsOf(IncidentScene& scene) {
  const IncidentSceneTemplate& source = scene.sceneTemplate;
  std::vector<NewElement> created;
  CreateAll<IncidentSuspect>(source.suspects, scene.onsiteItems, created);
  CreateAll<IncidentInjured>(source.injured, scene.onsiteItems, created);
  CreateAll<IncidentDead>(source.dead, scene.onsiteItems, created);
  CreateAll<IncidentTechWork>(source.techWork, scene.onsiteItems, created);
  CreateAll<IncidentFireWork>(source.fireWork, scene.onsiteItems, created);
  CreateAll<IncidentPoliceWork>(source.policeWork, scene.onsiteItems, created);
  CreateAll<IncidentMedicalWork>(source.medicalWork, scene.onsiteItems, created);
  CreateAll<IncidentWaypoint>(source.waypoints, scene.waypoints, created);
  CreateAll<IncidentTimer>(source.timers, scene.timers, created);
  CreateAll<IncidentSearchWork>(source.searchWork, scene.onsiteItems, created);
  CreateAll<IncidentDefuseBombWork>(source.defuseBombWork, scene.onsiteItems, created);
  return created;
}

bool IsDangerous(const std::shared_ptr<IncidentSuspect>& suspect) {
  return suspect->aggressiveness >= 0.8f && suspect->HasDangerousWeapon();
}

}  // namespace

// `type` is declared before `sceneTemplate` and so is set first. With the members swapped, the
// template would be looked up through an empty pointer.
IncidentScene::IncidentScene(std::shared_ptr<const IncidentType> definedBy, size_t index)
    : type(std::move(definedBy)), sceneTemplate(type->scenes.at(index)) {
  TakeIdAndActions(sceneTemplate);
  // A scene without an id gets one from its place in the type: index 2 of type "theft" becomes
  // "__theft_scene_2".
  if (id.empty()) id = engine::Format("__{0}_scene_{1}", type->id, index);
  isSolvable = type->isSolvable;
  onsiteBackgroundId = sceneTemplate.onsiteBackgroundId;
}

bool IncidentScene::Init(IncidentInstance& owner) {
  // Both links need a shared owner, which an object doesn't have yet in its constructor.
  // CreateElements hands `myScene` on to the elements, so it must be set before that call.
  incident = owner.weak_from_this();
  myScene = weak_from_this();
  owner.Exec(engine::Value::Of(this), sceneTemplate.properties);
  // Set after the scene's script, so this name replaces one that the script may have given.
  name = GetLocSceneName();
  CreateElements(owner);
  FindLocation(owner);
  if (roadBlock > 0 && (!location || !location->road))
    engine::LogWarning(engine::Format("Incident {0} of type {1} blocks road, but road is not assigned", id, type->id));
  // Counted only now, because the suspects don't exist before CreateElements and their scripts run
  // there.
  dangerousSuspects = static_cast<int>(std::ranges::count_if(ItemsOf<IncidentSuspect>(), IsDangerous));
  if (isCallerScene) NameCallerScene();
  sceneHints = std::make_shared<SceneHints>(*this);
  sceneHints->Evaluate();
  return HasLocation();
}

// All exist before the first script runs, so that each can name any other.
void IncidentScene::CreateElements(IncidentInstance& owner) {
  const std::vector<NewElement> created = CreateElementsOf(*this);
  for (const auto& [element, properties] : created) {
    element->myScene = myScene;
    owner.AddIdMapping(element->id, engine::Value::Of(element));
  }
  for (const auto& [element, properties] : created) {
    owner.Exec(engine::Value::Of(element), properties);
    // Details are built straight after the person's own script, before the next element's script
    // runs.
    if (auto* person = dynamic_cast<IncidentPerson*>(element.get())) person->BuildPersonDetails();
  }
  // Initializers belong to no element, so they run on a blank one that lasts only for this call.
  // They come last, when the scripts of all elements have run.
  IncidentElementBase nobody;
  for (const auto& initializer : sceneTemplate.initializers)
    owner.Exec(engine::Value::Of(&nobody), initializer.properties);
}

void IncidentScene::FindLocation(IncidentInstance& owner) {
  const auto poi = sceneTemplate.poiType.empty() ? PoiType::ROAD : PoiTypeNamed(sceneTemplate.poiType);
  // A location that is already set is kept. If the template's name stands for no kind of place,
  // none is asked for, and only a cluster can still supply one.
  if (!location && poi) location = owner.locationProvider->GetPOI(*poi);
  const GameManager* game = GameManager::instance;
  if (locationClusterName.empty() || !game || !game->incidentSpawner) return;
  auto& clusters = game->incidentSpawner->locationCluster;
  // The first scene of a cluster that has a place registers it, and later ones drop their own for
  // it. They then hold the same Location object, so moving one scene's position moves the others
  // too. A scene without a place registers nothing, which leaves the cluster open for the next.
  if (clusters.contains(locationClusterName))
    location = clusters.at(locationClusterName);
  else if (HasLocation())
    clusters.Add(locationClusterName, location);
}

// The player writes the name of an ordinary call's scene into the report.
void IncidentScene::NameCallerScene() {
  // The title must be copied before the name is cleared below.
  callerSceneTitle = name;
  if (!type->IsOperatorCall())
    name.clear();
  else if (std::string text; LXManager::TryGet(engine::Format("incident.{0}.description", type->id), text))
    presetDescription = text;
}

}  // namespace corvantis
