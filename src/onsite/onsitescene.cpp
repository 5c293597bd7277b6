#include "onsite/onsitescene.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/people/suspectobject.h"
#include "onsite/stage/squadobject.h"
#include "onsite/stage/stagecatalogue.h"

namespace corvantis {
namespace {

int stagesMade = 0;

std::shared_ptr<OnsiteItemObject> NewItemObject(OnsiteScene& stage, std::shared_ptr<IncidentOnsiteItem> item) {
  if (auto suspect = std::dynamic_pointer_cast<IncidentSuspect>(item))
    return std::make_shared<SuspectObject>(stage, std::move(suspect));
  if (auto injured = std::dynamic_pointer_cast<IncidentInjured>(item))
    return std::make_shared<InjuredObject>(stage, std::move(injured));
  return std::make_shared<OnsiteItemObject>(stage, std::move(item));
}

}  // namespace

OnsiteScene& OnsiteScene::NewScene(std::shared_ptr<IncidentScene> scene, Scene& sceneMarker) {
  const auto stage = std::make_shared<OnsiteScene>(scene, sceneMarker);
  engine::World::Current().Create("onsite-" + scene->id).Add(stage);
  std::vector<std::string> pictures;
  for (const StageProp& prop : stage->background.props) pictures.push_back(prop.name);
  scene->background.SetupBackground(std::move(pictures));
  stage->MakeItems();
  return *stage;
}

OnsiteScene::OnsiteScene(std::shared_ptr<IncidentScene> scene, Scene& sceneMarker)
    : incidentScene(std::move(scene)),
      sceneMarker(&sceneMarker),
      number(++stagesMade),
      background(StageCatalogue::Get().Background(incidentScene->onsiteBackgroundId)) {}

void OnsiteScene::MakeItems() {
  const auto& items = incidentScene->onsiteItems;
  const bool anyBlocked = std::ranges::any_of(items, [](const auto& item) { return !item->blockedBy.empty(); });
  if (anyBlocked)
    for (const auto& sorted : OnsiteLogic::SortItems(items)) Make(sorted.onsiteItem);
  else
    for (const auto& item : items) Make(item);
  for (const auto& waypoint : incidentScene->waypoints) waypoints.push_back(&Place(waypoint));
  UpdateBlockers();
}

OnsiteItemObject& OnsiteScene::Make(std::shared_ptr<IncidentOnsiteItem> item, std::optional<engine::Vector3> position) {
  OnsiteItemObject& made = Place(std::move(item), position);
  onsiteItems.push_back(&made);
  itemsMade.push_back(&made);
  return made;
}

OnsiteItemObject& OnsiteScene::Place(std::shared_ptr<IncidentOnsiteItem> item,
                                     std::optional<engine::Vector3> position) {
  engine::SceneObject& object = engine::World::Current().Create(item->id, &Object());
  object.SetLocalPosition(position ? *position : background.GetSpawnCoordinates(*item));
  const auto made = NewItemObject(*this, std::move(item));
  object.Add(made);
  return *made;
}

void OnsiteScene::CheckCitizens() {
  for (SuspectObject* suspect : OnsiteLogic::GetSuspects(*this)) suspect->CheckCitizen();
}

// The second loop counts, since an item may add another while it advances, as one who dies leaves a body.
void OnsiteScene::CustomUpdate() {
  const float elapsed = TimeController::GameTimeDelta();
  for (OnsiteItemObject* item : itemsMade) item->GoWhereTold();
  for (size_t i = 0; i < itemsMade.size() && !ended_; ++i)
    if (itemsMade[i]->IsWorkable()) itemsMade[i]->Advance(elapsed);
  if (ended_) return;
  bullets.Update(engine::TheClock().FrameTime());
  if (elapsed > 0) radio.Update();
  // Scripts switch items on and off without telling; squads on site see it.
  const auto wasSwitched = [](const OnsiteItemObject* item) { return item->Active() != item->wasSpawned; };
  if (!squads.empty() && std::ranges::any_of(onsiteItems, wasSwitched)) ItemsChanged();
}

// After the members' tasks, so that no script ends the scene under one of them.
void OnsiteScene::LateUpdate() {
  if (itemsChanged_) Settle();
}

void OnsiteScene::ItemDone(std::shared_ptr<IncidentOnsiteItem> item) {
  itemsDone_.push_back(std::move(item));
  ItemsChanged();
}

void OnsiteScene::RunEndScripts() {
  for (const auto& item : std::exchange(itemsDone_, {}))
    if (const auto incident = incidentScene->incident.lock())
      incident->Exec(engine::Value::Of(item), engine::Value::Of(incidentScene), item->actionOnEnd);
}

void OnsiteScene::Settle() {
  itemsChanged_ = false;
  RunEndScripts();
  // Harmless people whom a script has just brought in don't make the scene one for the police.
  if (!ended_) CheckCitizens();
  if (!ended_) RunEndScripts();
  if (ended_) return;
  for (OnsiteItemObject* item : itemsMade) item->GoWhereTold(true);
  DropFinishedItems();
  OnSceneFightCheck();
  if (std::ranges::none_of(onsiteItems, &OnsiteItemObject::wasSpawned)) {
    OnOnsiteStatusUpdated();
    return EndScene();
  }
  UpdateBlockers();
  sceneMarker->UpdateSceneType();
  OnOnsiteStatusUpdated();
}

void OnsiteScene::DropFinishedItems() {
  for (OnsiteItemObject* item : onsiteItems) item->wasSpawned |= item->Active();
  std::erase_if(onsiteItems,
                [](const OnsiteItemObject* item) { return item->Done() || (item->wasSpawned && !item->Active()); });
}

void OnsiteScene::UpdateBlockers() {
  bool anyFreed = false;
  for (OnsiteItemObject* item : onsiteItems) anyFreed |= item->SetBlockingObject();
  if (anyFreed) ReFindWorkTasks();
}

// A scenario's scene is ended by its event, a search's by the search, and a part of the city fire by the flames.
void OnsiteScene::EndScene() {
  if (incidentScene->HasEnded() || IsScenario() || IsSearchScene() || incidentScene->IsBigFire()) return;
  if (!incidentScene->allSquadsWhichVisitedOnSite.empty()) return incidentScene->Solve();
  incidentScene->opinionOnIgnore = 0;
  if (sceneMarker->unitsOnWay.empty())
    incidentScene->Ignore();
  else
    incidentScene->TimeOut();
}

void OnsiteScene::ActivateOnSiteItemFirstTime(const std::string& id) {
  const auto found = std::find_if(itemsMade.rbegin(), itemsMade.rend(),
                                  [&](const OnsiteItemObject* item) { return item->onsiteItem->id == id; });
  if (ended_ || found == itemsMade.rend()) return;
  if (std::ranges::count(onsiteItems, *found))
    engine::Log("AddOnsiteItem list Contains onsiteItemObject");
  else if ((*found)->Active())
    onsiteItems.push_back(*found);
  else
    return engine::LogError("AddOnsiteItem shoud be active");
  ItemsChanged();
}

void OnsiteScene::UpdateHint() {
  if (incidentScene->sceneHints) incidentScene->sceneHints->UpdateShowInHint();
}

void OnsiteScene::ShowItemsInHints() {
  for (OnsiteItemObject* item : onsiteItems) item->onsiteItem->showInHint = true;
  UpdateHint();
  sceneMarker->UpdateSceneTypeView();
}

bool OnsiteScene::RequiresSearch() const {
  return OnsiteLogic::GetWorkableOnsiteItemsCount(*this, OnsiteLogic::Is<OnsiteItemType::SEARCH>);
}

bool OnsiteScene::RequiresPolice() const {
  return OnsiteLogic::GetWorkableOnsiteItemsCount(*this, OnsiteLogic::RequiresPolice);
}

bool OnsiteScene::RequiresMedical() const {
  return OnsiteLogic::GetWorkableOnsiteItemsCount(*this, OnsiteLogic::RequiresMedical);
}

bool OnsiteScene::RequiresMedicalView() const {
  return std::ranges::any_of(OnsiteLogic::GetWorkableOnsiteItems(*this, OnsiteLogic::RequiresMedical),
                             [](const OnsiteItemObject* item) { return item->onsiteItem->showInHint; });
}

bool OnsiteScene::RequiresFire() const {
  return OnsiteLogic::GetWorkableOnsiteItemsCount(*this, OnsiteLogic::RequiresFire);
}

bool OnsiteScene::IsSearchScene() const { return sceneMarker->sceneType == SceneType::SEARCH; }

bool OnsiteScene::IsScenario() const { return sceneMarker->incidentInstance->type->isScenario; }

bool OnsiteScene::IsSecured() const {
  return !itemsMade.empty() && !units.empty() && std::ranges::none_of(onsiteItems, &OnsiteItemObject::Active);
}

bool OnsiteScene::OnSceneFightCheck() {
  return onsiteFight = std::ranges::count(onsiteItems, OnsiteItemType::SUSPECT_FIGHTING, &OnsiteItemObject::OnsiteType);
}

void OnsiteScene::DestroyOnsite() {
  if (std::exchange(ended_, true)) return;
  RunEndScripts();
  for (SquadObject* squad : squadsMade) squad->Dismiss();
  Object().SetActive(false);
  Object().Destroy();
}

}  // namespace corvantis
