#include "onsite/stage/onsiteradio.h"

#include <algorithm>
#include <cmath>

#include "city/location.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/lists.h"
#include "engine/base/clock.h"
#include "engine/base/enumtable.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

using Need = OnsiteRadio::Need;

constexpr double CALL_INTERVAL = 30, QUIET_AFTER_FIGHTING = 15, TIME_TO_READ = 6;  // real seconds

constexpr engine::EnumTable<Need::FIRE, RadioLine> REQUESTS = {
    {RadioLine::MED_REQ, RadioLine::POLICE_REQ, RadioLine::POL_TRANS_REQ, RadioLine::MED_TRANS_REQ,
     RadioLine::DOCTOR_NEEDED, RadioLine::FIREMEN_NEED_BACKUP}};

struct Service {
  ObjectType type;
  Need need;
  RadioLine urgentCall;
};
constexpr Service SERVICES[] = {{ObjectType::POLICE, Need::POLICE, RadioLine::HURRY_POLICE},
                                {ObjectType::FIRE, Need::FIRE, RadioLine::HURRY_FIREFIGHTERS},
                                {ObjectType::MEDICAL, Need::MEDICAL, RadioLine::HURRY_MEDICS}};

// The bubbles of these stay for as long as this holds.
const std::map<RadioLine, bool (*)(const OnsiteScene&)> NEEDS = {
    {RadioLine::MED_TRANS_REQ, [](const OnsiteScene& s) { return s.radio.IsMissing(Need::MEDICAL_TRANSPORT); }},
    {RadioLine::OFFICER_DOWN, [](const OnsiteScene& s) { return OnsiteLogic::GetInjuredCount(s) > 0; }},
    {RadioLine::MED_REQ, [](const OnsiteScene& s) { return s.radio.IsMissing(Need::MEDICAL); }},
    {RadioLine::POL_TRANS_REQ, [](const OnsiteScene& s) { return s.radio.IsMissing(Need::POLICE_TRANSPORT); }},
    {RadioLine::POLICE_REQ,
     [](const OnsiteScene& s) { return s.radio.IsMissing(Need::POLICE) && !OnsiteLogic::GetSuspects(s).empty(); }},
    {RadioLine::FIREMEN_NEED_BACKUP,
     [](const OnsiteScene& s) { return HasAll(s.PoliceFireMedicNeed(), SceneType::FIRE); }},
    {RadioLine::HURRY_POLICE, [](const OnsiteScene& s) { return s.radio.outlook.Missing() == ObjectType::POLICE; }},
    {RadioLine::HURRY_FIREFIGHTERS, [](const OnsiteScene& s) { return s.radio.outlook.Missing() == ObjectType::FIRE; }},
    {RadioLine::HURRY_MEDICS, [](const OnsiteScene& s) { return s.radio.outlook.Missing() == ObjectType::MEDICAL; }},
};

std::function<bool()> StayCondition(Unit& unit, RadioLine line) {
  const auto need = NEEDS.find(line);
  if (need == NEEDS.end()) return {};
  return [speaker = engine::Ref<Unit>(&unit), lasts = need->second] {
    return speaker && speaker->atOnsite && lasts(*speaker->atOnsite);
  };
}

// Nobody calls for those who are just driving up.
bool IsHere(const OnsiteScene& stage, ObjectType service, bool withSeats = false) {
  return std::ranges::any_of(stage.units, [=](const Unit* unit) {
    return unit && unit->SquadType() == service && (!withSeats || unit->squad->HasFreeSeats());
  });
}

// Anybody can do technical work, unless the scene keeps it for a service.
bool HasWorkForFirefightersOnly(const OnsiteScene& stage) {
  return std::ranges::any_of(
      OnsiteLogic::GetWorkableOnsiteItems(stage, OnsiteLogic::RequiresFire), [](const OnsiteItemObject* item) {
        return item->OnsiteType() == OnsiteItemType::FIRE || item->onsiteItem->onlyFor == OnlyFor::FIREFIGHTERS;
      });
}

// The player looks for it in the incidents list, where each of several places has a row.
std::string RowOf(const Scene& scene) {
  return scene.incident->scenes.size() > 1 ? scene.PlaceTitle() : scene.incident->Title();
}

// With its address where another one has the same name.
std::string NameOf(const Scene& scene) {
  const std::string name = RowOf(scene);
  const auto& location = scene.incidentScene->location;
  const bool hasTwin = std::ranges::any_of(GameManager::instance->sceneList, [&](const Scene* other) {
    return other != &scene && !other->HasEnded() && RowOf(*other) == name;
  });
  return hasTwin && location && !location->address.empty() ? name + ", " + location->address : name;
}

double Now() { return engine::TheClock().Time(); }

}  // namespace

void OnsiteRadio::Tell(Unit& speaker, RadioLine line) {
  RadioDetails details{.stays = StayCondition(speaker, line)};
  if (speaker.atOnsite) details.incident = NameOf(*speaker.atOnsite->sceneMarker);
  GameManager::instance->radio->Tell(speaker, line, std::move(details));
}

void OnsiteRadio::NotifyOnce(Need need, SquadObject& squad) {
  if (Now() - urgentCallAt_ < TIME_TO_READ) return;
  auto& squads = noticedBy_[need];
  if (std::ranges::count(squads, &squad)) return;
  if (squads.empty()) squad.TellOnRadio(REQUESTS[need]);
  squads.push_back(&squad);
}

bool OnsiteRadio::IsMissing(Need need) const {
  switch (need) {
    case Need::POLICE:
      return stage_.RequiresPolice() && !IsHere(stage_, ObjectType::POLICE);
    case Need::POLICE_TRANSPORT:
      return stage_.RequiresPolice() && !IsHere(stage_, ObjectType::POLICE, true);
    case Need::MEDICAL_TRANSPORT:
      return stage_.RequiresMedical() && !IsHere(stage_, ObjectType::MEDICAL, true);
    case Need::FIRE:
      return HasWorkForFirefightersOnly(stage_) && !outlook.IsComing(ObjectType::FIRE);
    case Need::DOCTOR:
      return stage_.RequiresMedical() && !outlook.IsComing(ObjectType::MEDICAL);
    case Need::MEDICAL:
      break;
  }
  return stage_.RequiresMedical() && !IsHere(stage_, ObjectType::MEDICAL);
}

void OnsiteRadio::CheckMissingServices(SquadObject& squad) {
  if (!MayAskForOthers()) return;
  for (const Need need : {Need::MEDICAL, Need::MEDICAL_TRANSPORT, Need::POLICE})
    if (IsMissing(need)) return NotifyOnce(need, squad);
}

// Only where doctors are for hire. Medics can hold any patient too.
void OnsiteRadio::CheckDoctor(const IncidentInjured& patient, const TeamMemberObject& helper) {
  if (LevelDataHelper::Level().progressData->advancedMembersUnlock && IsMissing(Need::DOCTOR) &&
      OnsiteLogic::NeedDoctor(patient, *helper.member))
    NotifyOnce(Need::DOCTOR, helper.squadObject);
}

void OnsiteRadio::SquadLeft(const SquadObject& squad) {
  for (auto& [need, squads] : noticedBy_)
    if (std::erase(squads, &squad) && !squads.empty() && IsMissing(need)) squads.front()->TellOnRadio(REQUESTS[need]);
}

void OnsiteRadio::SceneTypeChanged(SceneType oldType, SceneType newType) {
  const auto first = std::ranges::find_if(stage_.squadsMade, &SquadObject::Active);
  if (first == stage_.squadsMade.end()) return;
  for (const auto& [service, need, _] : SERVICES)
    if (HasAll(Without(newType, oldType), GetMatchingSceneType(service)) && !IsHere(stage_, service))
      return NotifyOnce(need, **first);
}

void OnsiteRadio::TellCantLeaveInjured(Unit& speaker) {
  if (Now() - toldCantLeaveAt_ <= Config::instance().devConfig.game->radioHowOffenSayTellOnRadioCantInj) return;
  toldCantLeaveAt_ = Now();
  Tell(speaker, RadioLine::CANT_LEAVE_INJURED);
}

bool OnsiteRadio::MayAskForOthers() const { return !stage_.IsSearchScene() && !stage_.IsScenario(); }

// A crew that a dispatcher commands leaves the call to the player's own. After an urgent one nobody needs to ask in the
// ordinary way.
void OnsiteRadio::Update() {
  const auto caller = std::ranges::find_if(
      stage_.squads, [](const SquadObject* squad) { return squad->unit && !squad->unit->ControlledByDispatcher(); });
  if (caller == stage_.squads.end() || !MayAskForOthers()) return;
  const auto* late = std::ranges::find(SERVICES, outlook.Missing(), &Service::type);
  if (late == std::end(SERVICES)) {
    if (IsMissing(Need::FIRE)) NotifyOnce(Need::FIRE, **caller);
    return;
  }
  const std::pair<const SquadObject*, RadioLine> call(*caller, late->urgentCall);
  if (call == urgentCall_ && Now() - urgentCallAt_ <= CALL_INTERVAL) return;
  urgentCall_ = call;
  urgentCallAt_ = Now();
  AddDistinct(noticedBy_[late->need], *caller);
  (*caller)->TellOnRadio(late->urgentCall);
}

// An urgent call already says it.
void OnsiteRadio::FireGrows() {
  if (Now() - fireShrankAt_ <= QUIET_AFTER_FIGHTING || Now() - calledForBackUpAt_ <= CALL_INTERVAL) return;
  const bool canFight = outlook.SafeIn() < INFINITY;
  if (outlook.Missing() == (canFight ? ObjectType::FIRE : ObjectType::POLICE)) return;
  calledForBackUpAt_ = Now();
  if (!stage_.units.empty() && stage_.units.front())
    Tell(*stage_.units.front(), canFight ? RadioLine::FIREMEN_NEED_BACKUP : RadioLine::POLICE_REQ);
}

void OnsiteRadio::FireShrinks() { fireShrankAt_ = Now(); }

}  // namespace corvantis
