#include "devtools/harness/solverrun.h"

#include "calendar/timecontroller.h"
#include "catalogue/gamecontent.h"
#include "city/cityarea.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "staff/gearinstance.h"
#include "staff/initialsquadgenerator.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr size_t SQUADS_IN_ROW = 4, MEMBERS_IN_ROW = 4;

std::string CellsOfMember(TeamMember& member) {
  return engine::Format(";{0};{1};{2};{3};{4};{5}", engine::Type::Find(typeid(member))->name, member.technicalSkill,
                        member.drivingSkill, member.experience, member.firstAid,
                        member.equippedGear ? member.equippedGear->ofTypeId : "");
}

std::string CellsOfSquads(const std::vector<std::shared_ptr<Squad>>& squads) {
  std::string vehicles, members;
  for (size_t slot = 0; slot < SQUADS_IN_ROW; ++slot) {
    const Squad* squad = slot < squads.size() ? squads[slot].get() : nullptr;
    vehicles += (slot ? ";" : "") + (squad ? squad->vehicle->ofTypeId : "");
    for (size_t seat = 0; seat < MEMBERS_IN_ROW; ++seat)
      members += squad && seat < squad->members.size() ? CellsOfMember(*squad->members[seat]) : ";;;;;;";
  }
  return vehicles + members;
}

}  // namespace

std::vector<std::string> SolverRun::OfEachService(int count) {
  std::vector<std::string> ids;
  for (const char* id : {"ve_polcar", "ve_medvan", "ve_firetruck"}) ids.insert(ids.end(), count, id);
  return ids;
}

SolverRun::SolverRun() : cells_(CellsOfSquads({})), startTime_(TimeController::TimeSinceDutyStart()) {}

void SolverRun::Send(Scene& scene, const std::vector<std::string>& vehicleIds) {
  for (const std::string& id : vehicleIds) {
    if (!GameContent::instance().GetVehicleTypeById(id)) {
      engine::LogWarning("There is no vehicle " + id);
      continue;
    }
    const auto squad = squads_.emplace_back(InitialSquadGenerator::GenerateRandom(LevelDataHelper::Level(), id));
    LevelDataHelper::AddSquad(squad, nullptr);
    squad->AssignToPlace(scene.Position(), *GameManager::instance->cityArea);
    squad->unit->PlaceAt(scene.Position());
    squad->unit->TakeFromDispatcher();
    squad->unit->EnqueueSolveIncidentTask(scene, true, true);
  }
  cells_ = CellsOfSquads(squads_);
}

engine::Routine SolverRun::Await(std::function<bool()> isOver, engine::Ref<Incident> incident, bool reportsStuck) {
  const auto goesOn = [&] { return !isOver() && incident && GameManager::instance->IsOnDuty(); };
  for (; goesOn() && elapsed_ <= TIME_LIMIT; elapsed_ = TimeController::TimeSinceDutyStart() - startTime_)
    co_await engine::NextFrame();
  if (!goesOn()) co_return;
  if (reportsStuck)
    engine::LogError(engine::Format("Unable to solve incident {0} within {1} seconds.",
                                    incident->incidentInstance->type->id, TIME_LIMIT));
  incident->AutoFail();
}

void SolverRun::RemoveAllSquads() {
  for (const auto& squad : std::exchange(squads_, {}))
    if (std::ranges::count(LevelDataHelper::Level().squads, squad)) LevelDataHelper::RemoveSquad(squad, true);
}

std::string SolverRun::SquadNames() const {
  std::string names;
  for (const auto& squad : squads_) names += (names.empty() ? "" : ",") + squad->Name;
  return names;
}

}  // namespace corvantis
