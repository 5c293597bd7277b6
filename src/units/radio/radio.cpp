#include "units/radio/radio.h"

#include <algorithm>

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/clock.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr double LINE_SECONDS = 2.5;  // about as long as one is spoken

bool HasTransport(const OnsiteScene& stage, ObjectType service) {
  return std::ranges::any_of(stage.squads, [&](const SquadObject* vehicle) {
    return vehicle->squad->Type() == service && vehicle->squad->HasFreeSeats();
  });
}

// The bubbles of these stay until who is asked for stands there, or the stage has no such need any more.
const std::map<RadioLine, bool (*)(const OnsiteScene&)> NEEDS = {
    {RadioLine::MED_TRANS_REQ,
     [](const OnsiteScene& s) { return s.RequiresMedical() && !HasTransport(s, ObjectType::MEDICAL); }},
    {RadioLine::OFFICER_DOWN, [](const OnsiteScene& s) { return OnsiteLogic::GetInjuredCount(s) > 0; }},
    {RadioLine::MED_REQ,
     [](const OnsiteScene& s) { return s.RequiresMedical() && !s.HasSquadOf(ObjectType::MEDICAL); }},
    {RadioLine::POL_TRANS_REQ,
     [](const OnsiteScene& s) { return s.RequiresPolice() && !HasTransport(s, ObjectType::POLICE); }},
    {RadioLine::POLICE_REQ,
     [](const OnsiteScene& s) {
       return s.RequiresPolice() && !s.HasSquadOf(ObjectType::POLICE) && !OnsiteLogic::GetSuspects(s).empty();
     }},
    {RadioLine::FIREMEN_NEED_BACKUP,
     [](const OnsiteScene& s) { return HasAll(s.PoliceFireMedicNeed(), SceneType::FIRE); }},
};

std::function<bool()> StayCondition(Unit& unit, RadioLine line) {
  const auto need = NEEDS.find(line);
  if (need == NEEDS.end()) return {};
  return [speaker = engine::Ref<Unit>(&unit), lasts = need->second] {
    return speaker && speaker->atOnsite && lasts(*speaker->atOnsite);
  };
}

std::string VoiceFolder(const PersonResource* speaker) {
  const AppearanceType voice = speaker && speaker->appearance ? speaker->appearance->appearance : AppearanceType();
  return std::string("Audio/Radio/") + (voice.sex == Sex::MALE ? "male" : "female") +
         (voice.voiceSet == 1 ? "2/" : "1/");
}

}  // namespace

bool Radio::MaySpeak(const Unit& unit, const RadioMessage& message) const {
  if (!Config::instance().devConfig.game->radioMessages || unit.IsDead()) return false;
  const bool hasJustSpoken = engine::TheClock().Time() - unit.spokeAt < LINE_SECONDS;
  if (message.onlyAfterSilence && hasJustSpoken && userInputs_ == 0) return false;
  return !unit.ControlledByDispatcher() || message.tellInRadioWhenDispatcher || userInputs_ > 0;
}

bool Radio::IsSaying(RadioLine line) const {
  const auto use = used_.find(line);
  return use != used_.end() && engine::TheClock().Time() - use->second.lastAt < LINE_SECONDS;
}

// The wordings take turns.
void Radio::Tell(Unit& unit, RadioLine line, const std::string& parameter) {
  const RadioMessage& message = GetRadioMessage(line);
  if (!MaySpeak(unit, message) || (message.onlyOneSpeaker && IsSaying(line))) return;
  Use& use = used_[line];
  unit.spokeAt = use.lastAt = engine::TheClock().Time();
  const std::string id(message.id), variant = message.variants ? std::to_string(use.count++ % message.variants) : "";
  Said({.message = &message,
        .text = LXManager::GetFormat("text.radio.rvoice_" + id + (variant.empty() ? "" : "_") + variant + "_short",
                                     parameter),
        .clip = VoiceFolder(unit.squad->GetDriver().get()) + id + variant,
        .unit = &unit,
        .stays = StayCondition(unit, line)});
}

void Radio::TellInRadioMessageDispatcher(RadioLine line, const Dispatcher& dispatcher,
                                         const std::shared_ptr<District>& district) {
  const RadioMessage& message = GetRadioMessage(line);
  const std::string id(message.id);
  Said({.message = &message,
        .text = LXManager::Get("text.radio.rvoice_" + id + "_short"),
        .clip = VoiceFolder(&dispatcher) + id,
        .district = district});
}

}  // namespace corvantis
