#include "units/map/unitstate.h"

#include "core/collections/lists.h"
#include "engine/base/enumtable.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/economy/squads.h"
#include "level/stats/achievementsgranter.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "units/command/squadspawner.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

struct StateRules {
  const char* name;  // in the log
  bool moves = false;
  bool takesOrders = false;
  bool hearsItsTasks = false;                // they may be aborted, and a scene may be solved
  std::optional<UnitStatusType> shows = {};  // it is out of service: its tasks end, and this is its status
};

constexpr engine::EnumTable<UnitState::DONT_DISTURB, StateRules> STATE_RULES = {{
    {.name = "UnitNormalState", .moves = true, .takesOrders = true, .hearsItsTasks = true},
    {.name = "UnitGoingToPoiState", .moves = true, .takesOrders = true, .hearsItsTasks = true},
    {.name = "UnitImmobilizedState", .hearsItsTasks = true, .shows = UnitStatusType::IMMOBILIZED},
    {.name = "UnitDeadState", .shows = UnitStatusType::DEAD},
    {.name = "UnitHideState", .shows = UnitStatusType::DEPLOYED},
    {.name = "UnitDontDisturbState", .moves = true},
}};

const StateRules& RulesOf(UnitState state) { return STATE_RULES[state]; }

}  // namespace

bool Unit::CanMove() const { return RulesOf(state_).moves; }
bool Unit::TakesOrders() const { return RulesOf(state_).takesOrders; }
bool Unit::HearsItsTasks() const { return RulesOf(state_).hearsItsTasks; }

void Unit::SetState(UnitState state) {
  const UnitState old = std::exchange(state_, state);
  if (old == state) return;
  engine::Log(engine::Format("Unit {0} enter {1}, exits {2}", squad->Name, RulesOf(state).name, RulesOf(old).name));
  if (state == UnitState::DEAD || state == UnitState::HIDE) GameManager::instance->unitSelection->DeselectUnit(*this);
  if (state == UnitState::GOING_TO_POI) sirenOn = true;
  if (const auto status = RulesOf(state).shows) {
    executer_->AbortAllTasks();
    sirenOn = false;
    hiddenStatus_ = UnitStatusType::IDLE;
    ShowStatus(*status);
  } else if (RulesOf(old).shows) {
    ShowStatus(hiddenStatus_);
  }
}

bool Unit::IsImmobilizedByWeather() const {
  return IsImmobilized() && hindrances_ != std::vector{Hindrance::CLOSED_SCENE};
}

// One that is lost or has become a station stays so.
void Unit::MakeImmobile(Hindrance reason) {
  if (!CanMove() && !IsImmobilized()) return;
  AddDistinct(hindrances_, reason);
  SetState(UnitState::IMMOBILIZED);
  if (reason == Hindrance::SNOW) TellOnRadio(RadioLine::STUCK_IN_SNOW);
}

// It takes up again what it had to drop: its place on a stage, or its passengers' journey.
void Unit::MakeMobile(Hindrance reason) {
  std::erase(hindrances_, reason);
  if (!IsImmobilized() || !hindrances_.empty()) return;
  SetState(UnitState::NORMAL);
  const auto* work = executer_->Current<SolveSceneTask>();
  const bool isAway = atOnsite && !(work && work->scene == atOnsite->sceneMarker);  // and its crew isn't
  if (isAway) return TryEnqueueTaskAsFirst(std::make_shared<SolveSceneTask>(*this, atOnsite->sceneMarker, false));
  if (executer_->HasAnyTask()) return;
  TryBackToStation();
  if (!executer_->HasAnyTask()) OnTaskIdle();
}

void Unit::SetStatus(UnitStatusType status) {
  if (IsImmobilized()) hiddenStatus_ = status;
  if (TakesOrders()) ShowStatus(status);
}

void Unit::ShowStatus(UnitStatusType status) {
  if (std::exchange(status_, status) != status) OnStatusChanged(status);
}

void Unit::MemberFighting(const TeamMember& member) {
  AddDistinct(fightingMembers_, &member);
  if (TakesOrders()) ShowStatus(UnitStatusType::FIGHTING);
}

void Unit::MemberStopsFighting(const TeamMember& member) {
  std::erase(fightingMembers_, &member);
  if (fightingMembers_.empty() && status_ == UnitStatusType::FIGHTING) SetStatus(UnitStatusType::SOLVING_INCIDENT);
}

// The wreck stays on the map for as long as the scene where it happened.
void Unit::OnOutOfAction() {
  if (IsDead()) return;
  const engine::Ref<Scene> scene = atOnsite ? atOnsite->sceneMarker : solvingScene;
  if (const auto dispatcher = GetDispatcher())
    GameManager::instance->radio->TellInRadioMessageDispatcher(RadioLine::UNIT_LOST, *dispatcher, GetDistrict());
  fightingMembers_.clear();
  SetState(UnitState::DEAD);
  if (!scene || scene->incidentScene->HasEnded()) return RemoveLostSquad();
  scene->incidentScene->onSceneEnd.Add(this, [this](SolveType, bool) { RemoveLostSquad(); });
}

void Unit::RemoveLostSquad() {
  if (!IsDead() || squad->unit != this) return;
  engine::Log("Removing Squad " + squad->Name);
  if (squad->reinforcements) return GameManager::instance->squadSpawner->RemoveSquad(squad);
  LevelDataHelper::RemoveSquad(squad, true);
  AchievementsGranter::CheckMemorial(*squad);
}

void Unit::OnDutyEnded() {
  squad->IsKilled = false;
  if (IsDead()) SetState(UnitState::NORMAL);
}

}  // namespace corvantis
