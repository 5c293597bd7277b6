#include "onsite/stage/squadobject.h"

#include <algorithm>

#include "city/poi/poitype.h"
#include "core/collections/lists.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/stagecatalogue.h"
#include "onsite/tasks/squadtasks.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"
#include "units/movement/pathmovetask.h"
#include "units/orders/transporttopoitask.h"
#include "units/tasks/stocktasks.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float PARKING_SPEED = 2.5f;

}  // namespace

SquadObject::SquadObject(OnsiteScene& stage, std::shared_ptr<Squad> squad)
    : LogicObject(stage),
      squad(std::move(squad)),
      model(StageCatalogue::Get().ModelOf(this->squad->GetVehicleType())) {}

void SquadObject::Created() { AddTaskExecuter(PARKING_SPEED); }

void SquadObject::Enter(Unit& arriving) {
  phase_ = Phase::ENTERING;
  listTeamMember = squad->members;
  threatenBy.clear();
  doingNothing = false;
  unit = &arriving;
  unit->atOnsite = &onsiteScene;
  onsiteScene.units.push_back(unit);
  place_ = onsiteScene.parking.Take(model.length, model.depth);
  SetPosition(place_.start);
  DriveTo(place_.stop, [this] { Park(); });
  onsiteScene.UnitAtOnSiteChange(onsiteScene, squad->Type());
}

void SquadObject::DriveTo(engine::Vector3 goal, std::function<void()> then) {
  Tasks().AbortAllTasks();
  Tasks().ResetSpeed();
  Tasks().EnqueueTask(std::make_shared<Vector3MoveTask>(Tasks(), std::vector{goal}));
  Tasks().EnqueueTask(std::make_shared<CallFunctionTask>(std::move(then)));
}

void SquadObject::Park() {
  phase_ = Phase::PARKED;
  onsiteScene.squads.push_back(this);
  AddDistinct(onsiteScene.incidentScene->allSquadsWhichVisitedOnSite, squad);
  Tasks().EnqueueTask(std::make_shared<CheckForNewTasks>(*this));
  onsiteScene.ItemsChanged();
  onsiteScene.VehicleEnterOnSite();
}

bool SquadObject::TakesLeaveOrders() const {
  return (phase_ == Phase::PARKED || phase_ == Phase::WAITING_TO_LEAVE) && unit && !unit->IsImmobilized();
}

void SquadObject::Leave(LeaveAction leaveAction, std::optional<engine::Vector3> destination) {
  if (!TakesLeaveOrders()) return;
  if (leaveAction) {
    interventionInterruptedFor_ = std::move(leaveAction);
    SetLeavePosition(destination);
  }
  if (onsiteScene.CanLeaveScene(*squad))
    DriveOff();
  else if (phase_ == Phase::PARKED)
    WaitToLeave();
}

void SquadObject::WaitToLeave() {
  phase_ = Phase::WAITING_TO_LEAVE;
  Tasks().AbortAllTasks();
  Tasks().EnqueueTask(std::make_shared<WaitToLeaveTask>(*this));
  onsiteScene.ReFindWorkTasks();
}

void SquadObject::WorkOn() {
  phase_ = Phase::PARKED;
  Tasks().AbortAllTasks();
  Tasks().EnqueueTask(std::make_shared<CheckForNewTasks>(*this));
}

void SquadObject::Stay() {
  interventionInterruptedFor_ = nullptr;
  SetLeavePosition({});
  if (phase_ == Phase::WAITING_TO_LEAVE) WorkOn();
}

void SquadObject::DriveOff() {
  phase_ = Phase::LEAVING;
  onsiteScene.parking.Free(place_);
  if (!interventionInterruptedFor_) onsiteScene.incidentScene->AddAarFormat("aar_squad_leave_onsite", squad->Name);
  DriveTo(place_.start, [this] {
    const LeaveAction leaveAction = interventionInterruptedFor_;
    Remove();
    if (leaveAction) leaveAction();
  });
  onsiteScene.OnOnsiteStatusUpdated();
}

void SquadObject::LeaveWithPassengers() {
  Leave(HasOrderWaiting() ? nullptr : LeaveAction([this] { StartTransport(); }));
}

void SquadObject::StartTransport() {
  if (!unit) return engine::Log("no unit is leaving onsite for squad " + squad->Name);
  const PoiType station = squad->CanArrest() ? PoiType::POLICE_STATION : PoiType::HOSPITAL;
  unit->TryTransportToPOI(std::make_shared<TransportToPOITask>(*unit, station, onsiteScene.sceneMarker));
  onsiteScene.incidentScene->AddAarFormat(squad->CanArrest() ? "aar_squad_leave_suspect" : "aar_squad_leave_injured",
                                          squad->Name, static_cast<int>(squad->Passengers().size()));
}

void SquadObject::Remove() {
  if (std::exchange(phase_, Phase::AWAY) == Phase::AWAY) return;
  Tasks().AbortAllTasks();
  for (TeamMemberObject* member : std::vector(spawnedTeamMembers)) Withdraw(*member);
  interventionInterruptedFor_ = nullptr;
  SetLeavePosition({});
  onsiteScene.parking.Free(place_);
  std::erase(onsiteScene.squads, this);
  std::erase(onsiteScene.units, unit);
  if (unit) unit->atOnsite = nullptr;
  onsiteScene.radio.UnitLeft(unit);
  onsiteScene.UnitAtOnSiteChange(onsiteScene, squad->Type());
  onsiteScene.OnOnsiteStatusUpdated();
}

void SquadObject::Dismiss() {
  if (!Active()) return;
  const LeaveAction waitingOrder = interventionInterruptedFor_;
  Remove();
  if (!unit) return;
  if (waitingOrder && !GameManager::instance->EndDutyFromCode()) return waitingOrder();
  unit->TryBackToStation();
}

void SquadObject::SetLeavePosition(std::optional<engine::Vector3> position) {
  if (std::exchange(leavePosition_, position) != position) LeavePositionChanged(*this);
}

void SquadObject::TellOnRadio(RadioLine line) const {
  if (unit) OnsiteRadio::Tell(*unit, line);
}

std::vector<std::shared_ptr<TeamMember>> SquadObject::Seats() const {
  auto seats = squad->members;
  std::ranges::stable_partition(seats, [driver = squad->GetDriver()](const auto& one) { return one == driver; });
  return seats;
}

int SquadObject::SeatOf(const TeamMember& member) const {
  const auto seats = Seats();
  return static_cast<int>(std::ranges::find(seats, &member, &std::shared_ptr<TeamMember>::get) - seats.begin());
}

engine::Vector3 SquadObject::TeamMemberCarPos(const TeamMember& member) const {
  return Position() + model.Seat(SeatOf(member));
}

TeamMemberObject& SquadObject::LetOut(std::shared_ptr<TeamMember> member) {
  TeamMemberObject& outside = ObjectOf(member);
  std::erase(listTeamMember, member);
  spawnedTeamMembers.push_back(&outside);
  onsiteScene.teamMembers.push_back(&outside);
  onsiteScene.sceneMarker->neverTimesOut = true;
  outside.GetOut(TeamMemberCarPos(*member), Position() + model.Exit(SeatOf(*member)));
  return outside;
}

TeamMemberObject& SquadObject::ObjectOf(const std::shared_ptr<TeamMember>& member) {
  auto& known = onsiteScene.membersMade;
  if (const auto found = std::ranges::find(known, member, &TeamMemberObject::member); found != known.end())
    return **found;
  const auto made = std::make_shared<TeamMemberObject>(*this, member);
  engine::World::Current().Create(member->FullName(), &onsiteScene.Object()).Add(made);
  return *known.emplace_back(made.get());
}

void SquadObject::SquadMemberEnterCar(TeamMemberObject& member) {
  listTeamMember.push_back(member.member);
  Withdraw(member);
}

void SquadObject::Withdraw(TeamMemberObject& member) {
  std::erase(spawnedTeamMembers, &member);
  std::erase(onsiteScene.teamMembers, &member);
  member.StopWorking();
}

}  // namespace corvantis
