/*
 * Turns what the scenes need into orders for squads, one look at a time. ReportCalls gives scenes
 * of unknown type a type from what their stage requires. SendSquads then goes through the scenes
 * by urgency, first for what is lacking, then for what would merely help. Both rounds end in
 * SendNearest, which filters the units with the small helpers below and gives the order through
 * the game's selection. The budget ordersLeft_ is set at the start of SendSquads, lowered by a
 * squad sent or a reinforcement called, and checked before a service is served.
 */
#include "devtools/autoplay/dutyplayer.h"

#include <algorithm>
#include <climits>

#include "calendar/timecontroller.h"
#include "catalogue/gamecontent.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/dificultysconfig.h"
#include "config/gameconfig.h"
#include "core/collections/queries.h"
#include "core/geo/metricunits.h"
#include "devtools/autoplay/sceneneeds.h"
#include "dispatch/scenedispatcherinfo.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/economy/account.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "units/chase/scenemovement.h"
#include "units/command/reinforcements.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

// With a single order per look the place in this list decides: a scene that lacks medics and
// police gets the medics now, if any are free, and the police at a later look.
constexpr ObjectType SERVICES_BY_HASTE[] = {ObjectType::MEDICAL, ObjectType::FIRE, ObjectType::POLICE};
constexpr float LAST_CALL_FOR_REINFORCEMENTS = 350;  // game seconds left to react
constexpr float USUAL_KMH = 80;                      // of a drive, as the crow flies
constexpr size_t MOST_SEARCHERS = 3;
constexpr int LOSS_WORTH_A_REINFORCEMENT = -8;

// One for each cell, and one more.
bool LacksEngines(const Scene& cityFire) { return std::ssize(cityFire.unitsOnWay) <= cityFire.burnedGridsCount; }

// Null for a unit that is on its way to no open scene. Scenes that have ended are passed over,
// even if they still list the unit.
const Scene* DestinationOf(const GameManager& game, const Unit& unit) {
  const auto found = std::ranges::find_if(game.sceneList, [&](const Scene* scene) {
    return !scene->HasEnded() && std::ranges::count(scene->unitsOnWay, &unit, &engine::Ref<Unit>::Get);
  });
  return found == game.sceneList.end() ? nullptr : found->Get();
}

// Its people may also stand beside what others must free first, and those may be waiting for them elsewhere.
bool IsIdle(const GameManager& game, const SquadObject& parked) {
  const auto works = [](const TeamMemberObject* member) { return member->WorkingOn() != nullptr; };
  // The waiting is judged for the whole game, the work for this squad: one member at work is
  // enough to keep it here.
  return parked.DoingNothing() ||
         (game.CrewsWaitForEachOther() && std::ranges::none_of(parked.spawnedTeamMembers, works));
}

bool IsFree(const GameManager& game, const Unit& unit, bool turnsAround) {
  // A unit under way is judged by this line alone. It may be turned around, but not away from a
  // grave scene, so two grave scenes can't pull a squad back and forth.
  if (const Scene* destination = DestinationOf(game, unit)) return turnsAround && !SceneNeeds::IsGrave(*destination);
  if (!unit.atOnsite) return !unit.IsBusy();
  // A squad that isn't found on the stage counts as taken. One that is found must be idle, of a
  // service that the stage doesn't require now, and allowed to leave.
  const SquadObject* parked = unit.atOnsite->FindSquad(*unit.squad);
  return parked && IsIdle(game, *parked) && !SceneNeeds::Requires(*unit.atOnsite, unit.SquadType()) &&
         unit.atOnsite->CanInterruptScene(*unit.squad);
}

// Seats are judged by the vehicle's type, whether taken or not. So a full car still counts in
// Serve as one that could come later, while SendNearest asks for free seats too.
bool CouldServe(const Unit& unit, ObjectType service, bool withSeats) {
  return unit.SquadType() == service && !unit.IsDead() && !unit.IsInactive() &&
         (!withSeats || unit.squad->GetVehicleType()->transportSeats > 0);
}

bool CouldCatch(const Unit& unit, const Scene& scene) {
  return !SceneMovement::IsOnMove(scene) || unit.squad->GetVehicleType()->chaseProficiency > 0;
}

// Judged by eye. A squad that is bound to come too late would only be missing elsewhere.
bool CouldBeInTime(const Unit& unit, const Scene& scene) {
  // At 80 km/h a countdown of 90 seconds is good for 2 km, and a squad farther off is left out.
  // Without a countdown the distance doesn't matter.
  return !scene.IsCountingDown() ||
         Distance(unit.Position(), scene.Position()) < scene.timeToReact * MetricUnits::KmH(USUAL_KMH);
}

// In overtime there is nothing else to keep the police for.
bool SearchDragsOn(const Scene& scene, ObjectType service) {
  const bool isOvertime = TimeController::TimeSinceDutyStart() > TimeController::DutyTime();
  // Units of every service count towards the limit: with two there or coming a third may be sent,
  // with three none.
  return isOvertime && scene.search && service == ObjectType::POLICE &&
         scene.onsite->units.size() + scene.unitsOnWay.size() < MOST_SEARCHERS;
}

bool IsOpen(const engine::Ref<Scene>& scene) { return scene && !scene->HasEnded() && scene->incidentScene->isSolvable; }

// The grave ones come first, then those where people wait for a squad that is there already, then the most pressing.
std::vector<engine::Ref<Scene>> ByUrgency(std::vector<engine::Ref<Scene>> scenes) {
  std::ranges::stable_sort(scenes, {}, [](const Scene* scene) {
    // False sorts before true, so a grave scene with 300 seconds left (false, 300) comes before
    // one that was reacted to (true, 0), and that before one with 40 seconds left (true, 40).
    // Equals keep the order of the list.
    return std::pair(!SceneNeeds::IsGrave(*scene), scene->playerReacted ? 0 : scene->timeToReact);
  });
  return scenes;
}

}  // namespace

void DutyPlayer::ReportCalls() {
  for (Scene* scene : game_.sceneList) {
    if (scene->HasEnded() || scene->sceneType != SceneType::UNKNOWN || !scene->incidentInstance->conversation) continue;
    SceneType needs = SceneType::UNKNOWN;
    for (const ObjectType service : SERVICES_BY_HASTE)
      if (SceneNeeds::Requires(*scene->onsite, service)) needs = needs | GetMatchingSceneType(service);
    // A stage that requires none of the three services is reported as a matter for the police.
    // Otherwise the types add up, such as medical and fire together.
    scene->SetReport(needs == SceneType::UNKNOWN ? SceneType::POLICE : needs, scene->ReportTitle(),
                     scene->incidentScene->presetDescription);
  }
}

void DutyPlayer::SendSquads() {
  const auto& difficulties = *Config::instance().devConfig.game->dificultyConfig;
  // INT_MAX stands for no limit. A single order is left if this player doesn't pause or the
  // difficulty forbids it.
  ordersLeft_ = pauses_ && !difficulties.GetDificulty(game_.levelData->dificulty).noActivePause ? INT_MAX : 1;
  // This is a list of its own, so both rounds keep the same order whatever happens to sceneList.
  // IsOpen is asked again before each service, since Serve may just have given the scene up.
  const auto scenes = ByUrgency(game_.sceneList);
  for (const engine::Ref<Scene>& scene : scenes)
    for (const ObjectType service : SERVICES_BY_HASTE)
      if (ordersLeft_ > 0 && IsOpen(scene)) ServeWhatLacks(*scene, service);
  for (const engine::Ref<Scene>& scene : scenes)
    for (const ObjectType service : SERVICES_BY_HASTE)
      if (ordersLeft_ > 0 && IsOpen(scene) && scene->sceneType != SceneType::BIGFIRE) {
        const SceneDispatcherInfo info(*scene);
        // Extras come from free squads without turning anybody around. The result is dropped: if
        // nobody is free, no reinforcement is called and the scene isn't given up.
        if (SceneNeeds::CouldUseMore(info, service) || SearchDragsOn(*scene, service))
          SendNearest({*scene, service, info.Of(service).needTransport > 0}, false);
      }
}

void DutyPlayer::ServeWhatLacks(Scene& scene, ObjectType service) {
  if (scene.sceneType == SceneType::BIGFIRE) {
    // With three burned cells and three units on the way one more is sent, with four none. The
    // other services get no order for a large fire.
    if (service == ObjectType::FIRE && LacksEngines(scene)) Serve({scene, service});
    return;
  }
  const SceneDispatcherInfo info(scene);
  // When somebody needs transport and nobody counted has any, the need is narrowed to vehicles
  // with seats, even if members are lacking as well.
  const bool lacksSeats = info.Of(service).needTransport > 0 && info.Of(service).hasTransport == 0;
  if (lacksSeats || SceneNeeds::Lacks(info, service)) Serve({scene, service, lacksSeats});
}

void DutyPlayer::Serve(const Need& need) {
  Scene& scene = need.scene;
  // The order matters: a reinforcement is tried after no squad of the player's own could be sent.
  if (SendNearest(need, SceneNeeds::IsGrave(scene)) || (callsReinforcements_ && CallReinforcement(need))) return;
  const auto couldServe = [&](const Unit* unit) { return CouldServe(*unit, need.service, need.withSeats); };
  // A busy squad that fits is reason enough to keep the scene, since couldServe doesn't ask
  // whether it is free.
  if (scene.playerReacted && scene.incidentScene->ignorable && std::ranges::none_of(game_.unitList, couldServe))
    scene.incidentScene->Ignore();
}

bool DutyPlayer::SendNearest(const Need& need, bool turnsAround) {
  Scene& scene = need.scene;
  std::vector<Unit*> free;
  for (Unit* unit : game_.unitList)
    if (CouldServe(*unit, need.service, need.withSeats) && unit->TakesOrders() && !unit->IsImmobilized() &&
        unit->atOnsite != scene.onsite && (scene.sceneType != SceneType::BIGFIRE || unit->CanExtinguish()) &&
        (!need.withSeats || unit->squad->HasFreeSeats()) && IsFree(game_, *unit, turnsAround) &&
        CouldCatch(*unit, scene) && CouldBeInTime(*unit, scene))
      free.push_back(unit);
  const auto nearest = AnyMinBy(free, [&](const Unit* unit) { return Distance(unit->Position(), scene.Position()); });
  // A search without result costs no order, and the false lets Serve try its next means.
  if (!nearest) return false;
  --ordersLeft_;
  // SendSelectedUnits takes its units from the selection, so the unit must be selected first. It
  // is deselected afterwards to keep it out of the next order.
  game_.unitSelection->SelectUnit(**nearest);
  game_.unitOrders->SendSelectedUnits(scene, false);
  game_.unitSelection->DeselectAllUnits();
  return true;
}

// The first that is offered for the service is the ordinary one.
bool DutyPlayer::CallReinforcement(const Need& need) {
  Scene& scene = need.scene;
  Reinforcements& reinforcements = *Reinforcements::instance;
  const bool isPressing =
      SceneNeeds::IsGrave(scene) || (scene.IsCountingDown() && scene.timeToReact < LAST_CALL_FOR_REINFORCEMENTS);
  // One reinforcement at a time: while another is pending, this need goes without. A loss of -8 is
  // enough to ask for one, -7 isn't.
  if (!game_.levelData->progressData->reinforcementsUnlocked || !isPressing || !reinforcements.Pending().empty() ||
      scene.incidentScene->opinionOnIgnore > LOSS_WORTH_A_REINFORCEMENT || SceneMovement::IsOnMove(scene))
    return false;
  const auto& offers = GameContent::instance().GetReinforcements();
  const auto offer = std::ranges::find(offers, need.service, &PredefinedSquad::type);
  if (offer == offers.end() || !LevelDataHelper::CanBuy((*offer)->price)) return false;
  // A reinforcement uses up an order just as a squad does.
  --ordersLeft_;
  reinforcements.SpawnReinforcement({*offer, scene.Position(), &scene});
  return true;
}

}  // namespace corvantis
