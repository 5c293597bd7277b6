#include "onsite/stage/onsiteradio.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "city/location.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/lists.h"
#include "engine/base/clock.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

using enum ObjectType;
using enum RadioLine;
using Stage = const OnsiteScene&;

constexpr double CALL_INTERVAL = 30, QUIET_AFTER_FIGHTING = 15, TIME_TO_READ = 6;  // real seconds

// Nobody calls for those who are just driving up.
bool IsHere(Stage stage, ObjectType service, bool withSeats = false) {
  return std::ranges::any_of(stage.units, [=](const Unit* unit) {
    return unit && unit->SquadType() == service && (!withSeats || unit->squad->HasFreeSeats());
  });
}

// Anybody can do technical work, unless the scene keeps it for a service.
bool HasWorkForFirefightersOnly(Stage stage) {
  const auto isTheirs = [](const OnsiteItemObject* item) {
    return item->OnsiteType() == OnsiteItemType::FIRE || OnsiteLogic::KeptFor(*item) == FIRE;
  };
  return std::ranges::any_of(OnsiteLogic::GetWorkableOnsiteItems(stage, OnsiteLogic::RequiresFire), isTheirs);
}

bool IsComing(Stage stage, ObjectType service) { return stage.radio.outlook.IsComing(service); }
bool MayAskForOthers(Stage stage) { return !stage.IsSearchScene() && !stage.IsScenario(); }

// A crew asks while somebody is missing, and if it leaves another one asks again. Its bubble stays as long, unless the
// row has a condition of its own for that; with null it closes like that of any other line. The first row of a service
// is for any squad of it and has its urgent line; for transport ask those who find no free seat.
struct Request {
  ObjectType service;
  RadioLine line;
  std::optional<RadioLine> urgentLine;  // while something will be lost for want of this service
  bool (*isMissing)(Stage);
  bool (*bubbleStays)(Stage) = isMissing;
};
constexpr Request REQUESTS[] = {
    {POLICE, POLICE_REQ, HURRY_POLICE, [](Stage s) { return s.RequiresPolice() && !IsHere(s, POLICE); },
     [](Stage s) { return s.RequiresPolice() && !IsHere(s, POLICE) && !OnsiteLogic::GetSuspects(s).empty(); }},
    {POLICE, POL_TRANS_REQ, {}, [](Stage s) { return s.RequiresPolice() && !IsHere(s, POLICE, true); }},
    {FIRE, FIREMEN_NEED_BACKUP, HURRY_FIREFIGHTERS,
     [](Stage s) { return HasWorkForFirefightersOnly(s) && !IsComing(s, FIRE); },
     [](Stage s) { return HasAll(s.PoliceFireMedicNeed(), SceneType::FIRE); }},
    {MEDICAL, MED_REQ, HURRY_MEDICS, [](Stage s) { return s.RequiresMedical() && !IsHere(s, MEDICAL); }},
    {MEDICAL, MED_TRANS_REQ, {}, [](Stage s) { return s.RequiresMedical() && !IsHere(s, MEDICAL, true); }},
    {MEDICAL, DOCTOR_NEEDED, {}, [](Stage s) { return s.RequiresMedical() && !IsComing(s, MEDICAL); }, nullptr},
    {MEDICAL, OFFICER_DOWN, {}, [](Stage s) { return OnsiteLogic::GetInjuredCount(s) > 0; }},
};

// By either of its lines; null for any other.
const Request* RequestOf(RadioLine line) {
  const auto* found =
      std::ranges::find_if(REQUESTS, [=](const Request& one) { return one.line == line || one.urgentLine == line; });
  return found == std::end(REQUESTS) ? nullptr : found;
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

// A crew that a dispatcher commands leaves the call to the player's own.
bool IsPlayers(const Unit* unit) { return unit && !unit->ControlledByDispatcher(); }

}  // namespace

void OnsiteRadio::Tell(Unit& speaker, RadioLine line) {
  RadioDetails details;
  if (speaker.atOnsite) details.incident = NameOf(*speaker.atOnsite->sceneMarker);
  if (const Request* request = RequestOf(line); request && request->bubbleStays)
    details.stays = [unit = engine::Ref<Unit>(&speaker), line, request] {
      const OnsiteScene* stage = unit ? unit->atOnsite.Get() : nullptr;
      if (stage && line == request->urgentLine) return stage->radio.outlook.IsLate(request->service);
      return stage && request->bubbleStays(*stage);
    };
  GameManager::instance->radio->Tell(speaker, line, std::move(details));
}

ObjectType OnsiteRadio::ServiceAskedFor(RadioLine line) {
  const Request* request = RequestOf(line);
  return request ? request->service : NONE;
}

bool OnsiteRadio::IsMissing(RadioLine request) const { return RequestOf(request)->isMissing(stage_); }

void OnsiteRadio::Ask(RadioLine line, const engine::Ref<Unit>& unit) {
  const RadioLine request = RequestOf(line)->line;
  if (request == FIREMEN_NEED_BACKUP) calledForBackUpAt_ = Now();
  AddDistinct(noticedBy_[request], unit);
  if (unit) Tell(*unit, line);
}

void OnsiteRadio::NotifyOnce(RadioLine request, const engine::Ref<Unit>& unit) {
  if (Now() - urgentCallAt_ < TIME_TO_READ) return;
  if (noticedBy_[request].empty()) return Ask(request, unit);
  AddDistinct(noticedBy_[request], unit);
}

void OnsiteRadio::CheckMissingServices(const engine::Ref<Unit>& unit) {
  if (!MayAskForOthers(stage_)) return;
  for (const RadioLine request : {MED_REQ, MED_TRANS_REQ, POLICE_REQ})
    if (IsMissing(request)) return NotifyOnce(request, unit);
}

void OnsiteRadio::UnitLeft(const engine::Ref<Unit>& unit) {
  for (auto& [request, units] : noticedBy_)
    if (std::erase(units, unit) && !units.empty() && IsMissing(request)) Ask(request, units.front());
}

void OnsiteRadio::SceneTypeChanged(SceneType oldType, SceneType newType) {
  if (stage_.units.empty()) return;
  for (const Request& one : REQUESTS)
    if (HasAll(Without(newType, oldType), GetMatchingSceneType(one.service)) && !IsHere(stage_, one.service))
      return NotifyOnce(one.line, stage_.units.front());
}

void OnsiteRadio::TellCantLeaveInjured(Unit& speaker) {
  if (Now() - toldCantLeaveAt_ <= Config::instance().devConfig.game->radioHowOffenSayTellOnRadioCantInj) return;
  toldCantLeaveAt_ = Now();
  Tell(speaker, CANT_LEAVE_INJURED);
}

// After an urgent call nobody needs to ask in the ordinary way.
void OnsiteRadio::Update() {
  const auto caller = std::ranges::find_if(stage_.squads, IsPlayers, &SquadObject::unit);
  if (caller == stage_.squads.end() || !MayAskForOthers(stage_)) return;
  const engine::Ref<Unit>& unit = (*caller)->unit;
  const auto* late = std::ranges::find(REQUESTS, outlook.Missing(), &Request::service);
  if (late == std::end(REQUESTS)) {
    if (IsMissing(FIREMEN_NEED_BACKUP)) NotifyOnce(FIREMEN_NEED_BACKUP, unit);
    return;
  }
  const std::pair<const Unit*, RadioLine> call(unit, *late->urgentLine);
  if (std::exchange(urgentCall_, call) == call && Now() - urgentCallAt_ <= CALL_INTERVAL) return;
  urgentCallAt_ = Now();
  Ask(*late->urgentLine, unit);
}

void OnsiteRadio::FireGrows() {
  if (Now() - fireShrankAt_ <= QUIET_AFTER_FIGHTING || Now() - calledForBackUpAt_ <= CALL_INTERVAL) return;
  const RadioLine request = outlook.SafeIn() < INFINITY ? FIREMEN_NEED_BACKUP : POLICE_REQ;
  if (outlook.IsLate(RequestOf(request)->service)) return;
  calledForBackUpAt_ = Now();
  if (!stage_.units.empty() && IsPlayers(stage_.units.front())) Ask(request, stage_.units.front());
}

void OnsiteRadio::FireShrinks() { fireShrankAt_ = Now(); }

}  // namespace corvantis
