#include "catalogue/gamecontent.h"
#include "catalogue/predefinedsquad.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "core/collections/random.h"
#include "devtools/commands/gamecommand.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "level/economy/hospital.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "staff/dispatcher.h"
#include "staff/initialsquadgenerator.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "ui/state/managementcontroller.h"
#include "units/command/reinforcements.h"
#include "units/command/squadspawner.h"
#include "units/map/unit.h"
#include "units/radio/radiomessage.h"

namespace corvantis {
namespace {

constexpr int MOST_AT_ONCE = 200;  // squads or members

std::string AddRandomSquad(std::string service, int amount) {
  using enum ObjectType;
  RequireBetween(amount, 1, MOST_AT_ONCE);
  const ObjectType type = service == "police" ? POLICE : service == "fire" ? FIRE : MEDICAL;
  int made = 0;
  for (int i = 0; i < amount; ++i) made += LevelDataHelper::AddRandomSquad(type) ? 1 : 0;
  return engine::Format("Added {0} units", made);
}

void SquadToLastScene(std::string reinforcementId) {
  GameManager& game = CommandedGame();
  Require(!game.sceneList.empty() && !game.sceneList.back()->HasEnded(), "there is no scene");
  const auto offer =
      std::ranges::find(GameContent::instance().GetReinforcements(), reinforcementId, &PredefinedSquad::id);
  Scene& scene = *game.sceneList.back();
  Unit& unit = *game.squadSpawner->SpawnSquad(Reinforcements::instance->Factory().CreateReinforcement(**offer));
  unit.PlaceAt(scene.Position());
  unit.EnqueueSolveIncidentTask(scene, true, false);
  scene.OnClick({.showInfoPanel = true});
}

void RemoveSquad(std::string name) {
  LevelDataHelper::RemoveSquad(*std::ranges::find(LevelDataHelper::Level().squads, name, &Squad::Name), true);
}

// One that is on a stage would go on working there.
void KillRandomSquad() {
  std::vector<std::shared_ptr<Squad>> squads = LevelDataHelper::Level().squads;
  std::erase_if(squads, [](const auto& squad) { return !squad->unit || squad->unit->atOnsite; });
  Require(!squads.empty(), "no squad is on the road");
  for (const auto& member : std::vector(RandomElement(squads)->members)) {
    member->hp = 0;
    LevelDataHelper::TeamMemberInjured(member, 0);
  }
}

void AddInjuredMember(int amount) {
  RequireBetween(amount, 1, MOST_AT_ONCE);
  for (int i = 0; i < amount; ++i) {
    const auto member = NewTeamMember(MemberType::FIREMAN);
    member->hp = static_cast<float>(engine::RandomRange(10, 80));
    LevelDataHelper::TeamMemberInjured(member, 0);
  }
}

void AddExperience(TeamMember& member, float value) {
  RequireBetween(value, 0, 1000);
  member.AddExperience(value);
}

void AddExperienceToAllMembers(float value) {
  for (const auto& squad : LevelDataHelper::Level().squads)
    for (const auto& member : squad->members) AddExperience(*member, value);
}

void AddExperienceToSelectedMember(float value) {
  AddExperience(*Require(ManagementController::Current().selection.SelectedMember(), "no member is selected"), value);
}

void SelectedUnitsTellOnRadio(std::string id) {
  for (Unit* unit : CommandedUnits())
    unit->TellOnRadio(std::ranges::find(RadioMessages(), id, &RadioMessage::id)->line);
}

engine::Routine SaySomethingLater() {
  co_await engine::Seconds(engine::RandomRange(0.1f, 10.f));
  std::vector<RadioLine> lines;
  for (const RadioMessage& message : RadioMessages())
    if (message.variants > 0) lines.push_back(message.line);
  if (Unit* unit = RandomElementOrDefault(CommandedGame().unitList)) unit->TellOnRadio(RandomElement(lines));
}

void TryBrokeRadioTooltip(int count) {
  RequireBetween(count, 1, 10'000);
  for (int i = 0; i < count; ++i) CommandedGame().StartRoutine(SaySomethingLater());
}

void PutInCharge(const std::shared_ptr<Dispatcher>& dispatcher, District& district) {
  dispatcher->AssignToArea(district);
  LevelDataHelper::UpdateTeamMemberReserveContents();
}

void AssignDispatcher(std::string name, std::string district) {
  PutInCharge(*std::ranges::find(LevelDataHelper::Level().dispatchers, name, &Dispatcher::FullName),
              *CommandedGame().cityArea->GetAreaByName(district));
}

void AddDispatchersToAllDistrict() {
  for (const auto& district : CommandedGame().cityArea->districts)
    PutInCharge(LevelDataHelper::Level().dispatchers.emplace_back(Dispatcher::RandomDispatcher()), *district);
}

}  // namespace

GameCommands SquadCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"AddRandomSquad service amount", CHEAT, GAME, "Adds squads with vehicles that are unlocked.", AddRandomSquad},
      {"AddRandomSquadWithVehicle vehicleId", CHEAT, GAME, "Adds a squad with this vehicle.",
       [](std::string id) { InitialSquadGenerator::GenerateSquads({id}); }},
      {"SquadToLastScene reinforcementId", DEV, DUTY, "Puts this reinforcement at the newest scene, and shows that.",
       SquadToLastScene},
      {"RemoveSquad squadName", DEV, GAME, "Sends its crew and vehicle to the reserve.", RemoveSquad},
      {"ResetUnitPositions", DEV, GAME, "All units drop their orders and stand at home.",
       [] { CommandedGame().squadSpawner->ResetSquadPositions(); }},
      {"KillRandomSquad", DEV, DUTY, "The crew of a squad on the road dies.", KillRandomSquad},
      {"AddInjuredMember amount", DEV, GAME, "Puts new firefighters into hospital.", AddInjuredMember},
      {"AddExperienceToAllMembers value", CHEAT, GAME, "All crews gain experience.", AddExperienceToAllMembers},
      {"AddExperienceToSelectedMember value", CHEAT, GAME, "The selected member does.", AddExperienceToSelectedMember},
      {"SelectedUnitsTellOnRadio radioMessage", DEV, DUTY, "The selected units say this.", SelectedUnitsTellOnRadio},
      {"TryBrokeRadioTooltip count", DEV, DUTY, "So many radio messages within ten seconds.", TryBrokeRadioTooltip},
      {"AssignDispatcher dispatcherName districtName", DEV, GAME, "Gives a district to a hired dispatcher.",
       AssignDispatcher},
      {"AddDispatchersToAllDistrict", CHEAT, GAME, "Gives each district a new dispatcher.",
       AddDispatchersToAllDistrict},
  };
}

}  // namespace corvantis
