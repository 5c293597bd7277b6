#include "devtools/autoplay/dutyplayer.h"

#include <algorithm>

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "core/collections/queries.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenemovement.h"
#include "model/catalogue/vehicletype.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "units/command/unitselection.h"
#include "units/dispatch/scenedispatcherinfo.h"
#include "units/map/unit.h"
#include "units/staff/squad.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using enum ObjectType;

constexpr float FIRE_FOR_ONE_MEMBER = 250;

bool Requires(const OnsiteScene& stage, ObjectType service) {
  return service == POLICE    ? stage.RequiresPolice()
         : service == MEDICAL ? stage.RequiresMedical()
                              : stage.RequiresFire();
}

// Searches are anybody's work; the police get those that come alone.
bool Lacks(const SceneDispatcherInfo& info, ObjectType service) {
  const OnsiteScene& stage = *info.scene.onsite;
  const auto members = [&](ObjectType type) { return info.Of(type).going + info.Of(type).onsite; };
  if (!stage.RequiresPolice() && !stage.RequiresMedical() && !stage.RequiresFire())
    return service == POLICE && members(POLICE) + members(MEDICAL) + members(FIRE) == 0;
  if (!Requires(stage, service)) return false;
  if (service == POLICE && info.suspectsWeaponSum > info.policeWeaponSum) return true;
  return members(service) == 0 || (service == FIRE && info.fireWorkSum > members(FIRE) * FIRE_FOR_ONE_MEMBER);
}

// One for each cell, and one more.
bool LacksEngines(const Scene& cityFire) { return std::ssize(cityFire.unitsOnWay) <= cityFire.burnedGridsCount; }

bool IsHeadingForAScene(const GameManager& game, const Unit& unit) {
  return std::ranges::any_of(game.sceneList, [&](const Scene* scene) {
    return !scene->HasEnded() && std::ranges::count(scene->unitsOnWay, &unit, &engine::Ref<Unit>::Get);
  });
}

bool IsFree(const GameManager& game, const Unit& unit) {
  if (IsHeadingForAScene(game, unit)) return false;
  if (!unit.atOnsite) return !unit.CurrentTask() || unit.CurrentTask()->GivesWay();
  const SquadObject* parked = unit.atOnsite->FindSquad(*unit.squad);
  return parked && parked->DoingNothing() && !Requires(*unit.atOnsite, unit.SquadType()) &&
         unit.atOnsite->CanInterruptScene(*unit.squad);
}

bool CouldServe(const Unit& unit, ObjectType service, bool withSeats) {
  return unit.SquadType() == service && !unit.IsDead() && !unit.IsInactive() &&
         (!withSeats || unit.squad->GetVehicleType()->transportSeats > 0);
}

bool CouldCatch(const Unit& unit, const Scene& scene) {
  return !SceneMovement::IsOnMove(scene) || unit.squad->GetVehicleType()->chaseProficiency > 0;
}

// Those where people wait for a squad that is there already come first, then the most pressing.
std::vector<engine::Ref<Scene>> ByUrgency(std::vector<engine::Ref<Scene>> scenes) {
  std::ranges::stable_sort(scenes, {},
                           [](const Scene* scene) { return scene->playerReacted ? 0 : scene->timeToReact; });
  return scenes;
}

}  // namespace

DutyPlayer::DutyPlayer(GameManager& game) : game_(game), answers_(engine::Chance().Next()) {}

void DutyPlayer::AnswerCalls() {
  CallWindow& line = *game_.callWindow;
  if (line.IsRinging()) return line.StartConversation();
  const auto& answers = line.dialogue->Answers();
  if (!answers.empty()) line.dialogue->ChooseDialogueOption(*answers[answers_.Below(static_cast<int>(answers.size()))]);
}

void DutyPlayer::ReportCalls() {
  for (Scene* scene : game_.sceneList) {
    if (scene->HasEnded() || scene->sceneType != SceneType::UNKNOWN || !scene->incidentInstance->conversation) continue;
    SceneType needs = SceneType::UNKNOWN;
    for (const ObjectType service : {POLICE, MEDICAL, FIRE})
      if (Requires(*scene->onsite, service)) needs = needs | GetMatchingSceneType(service);
    scene->SetReport(needs == SceneType::UNKNOWN ? SceneType::POLICE : needs, scene->ReportTitle(), scene->description);
  }
}

void DutyPlayer::SendSquads() {
  for (const engine::Ref<Scene>& scene : ByUrgency(game_.sceneList))
    for (const ObjectType service : {MEDICAL, FIRE, POLICE}) {
      if (!scene || scene->HasEnded()) break;
      if (scene->sceneType == SceneType::BIGFIRE) {
        if (service == FIRE && LacksEngines(*scene)) Serve(*scene, FIRE, false);
        continue;
      }
      const SceneDispatcherInfo info(*scene);
      const bool lacksSeats = info.Of(service).needTransport > 0 && info.Of(service).hasTransport == 0;
      if (lacksSeats || Lacks(info, service)) Serve(*scene, service, lacksSeats);
    }
}

void DutyPlayer::Serve(Scene& scene, ObjectType service, bool withSeats) {
  if (Unit* unit = NearestFree(scene, service, withSeats)) {
    game_.unitSelection->SelectUnit(*unit);
    scene.SendSelectedUnits(false);
    game_.unitSelection->DeselectAllUnits();
  } else if (scene.playerReacted && scene.incidentScene->ignorable &&
             std::ranges::none_of(game_.unitList,
                                  [&](const Unit* unit) { return CouldServe(*unit, service, withSeats); })) {
    scene.incidentScene->Ignore();
  }
}

Unit* DutyPlayer::NearestFree(const Scene& scene, ObjectType service, bool withSeats) const {
  std::vector<Unit*> free;
  for (Unit* unit : game_.unitList)
    if (CouldServe(*unit, service, withSeats) && unit->TakesOrders() && unit->atOnsite != scene.onsite &&
        (scene.sceneType != SceneType::BIGFIRE || unit->CanExtinguish()) &&
        (!withSeats || unit->squad->HasFreeSeats()) && IsFree(game_, *unit) && CouldCatch(*unit, scene))
      free.push_back(unit);
  const auto distance = [&](const Unit* unit) { return Distance(unit->Position(), scene.Position()); };
  return AnyMinBy(free, distance).value_or(nullptr);
}

}  // namespace corvantis
