#include "units/radio/radio.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/onsiteradio.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr double LINE_SECONDS = 2.5;  // about as long as one is spoken

template <OnsiteRadio::Need NEED>
bool IsMissing(const OnsiteScene& stage) {
  return stage.radio.IsMissing(NEED);
}

// The bubbles of these stay until who is asked for stands there, or the stage has no such need any more.
const std::map<RadioLine, bool (*)(const OnsiteScene&)> NEEDS = {
    {RadioLine::MED_TRANS_REQ, IsMissing<OnsiteRadio::Need::MEDICAL_TRANSPORT>},
    {RadioLine::OFFICER_DOWN, [](const OnsiteScene& s) { return OnsiteLogic::GetInjuredCount(s) > 0; }},
    {RadioLine::MED_REQ, IsMissing<OnsiteRadio::Need::MEDICAL>},
    {RadioLine::POL_TRANS_REQ, IsMissing<OnsiteRadio::Need::POLICE_TRANSPORT>},
    {RadioLine::POLICE_REQ,
     [](const OnsiteScene& s) {
       return IsMissing<OnsiteRadio::Need::POLICE>(s) && !OnsiteLogic::GetSuspects(s).empty();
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

std::string VoiceFolder(const PersonResource& speaker) {
  const AppearanceType voice = speaker.appearance ? speaker.appearance->appearance : AppearanceType();
  return std::string("Audio/Radio/") + (voice.sex == Sex::MALE ? "male" : "female") +
         (voice.voiceSet == 1 ? "2/" : "1/");
}

}  // namespace

bool Radio::MaySpeak(const Unit& unit, const RadioMessage& message) const {
  if (!Config::instance().devConfig.game->radioMessages || unit.IsDead()) return false;
  return !unit.ControlledByDispatcher() || message.tellInRadioWhenDispatcher || userInputs_ > 0;
}

bool Radio::IsSaying(RadioLine line) const {
  const auto said = saidAt_.find(line);
  return said != saidAt_.end() && engine::TheClock().Time() - said->second < LINE_SECONDS;
}

void Radio::Tell(Unit& unit, RadioLine line, std::optional<std::string> parameter) {
  const RadioMessage& message = GetRadioMessage(line);
  if (!MaySpeak(unit, message) || (message.onlyOneSpeaker && IsSaying(line))) return;
  const auto driver = unit.squad->GetDriver();
  if (!driver) return engine::LogError("TellOnRadioRoutine squad==null || squad.GetDriver() == null");
  if (parameter && parameter->empty()) {
    engine::LogError("RadioTooltip parameter is bad fix me pls");
    parameter = "???";
  }
  saidAt_[line] = engine::TheClock().Time();
  const std::string id(message.id), variant = message.variants ? std::to_string(wording_.Below(message.variants)) : "";
  Said({.message = &message,
        .text = LXManager::GetFormat("text.radio.rvoice_" + id + (variant.empty() ? "" : "_") + variant + "_short",
                                     parameter.value_or("")),
        .clip = VoiceFolder(*driver) + id + variant,
        .unit = &unit,
        .stays = StayCondition(unit, line)});
}

void Radio::TellInRadioMessageDispatcher(RadioLine line, const Dispatcher& dispatcher,
                                         const std::shared_ptr<District>& district) {
  if (!district) engine::LogError("Shoud not hapend districtToolTip != null && districtToolTip.RadioTolTip != null");
  const RadioMessage& message = GetRadioMessage(line);
  const std::string id(message.id);
  Said({.message = &message,
        .text = LXManager::Get("text.radio.rvoice_" + id + "_short"),
        .clip = VoiceFolder(dispatcher) + id,
        .district = district});
}

}  // namespace corvantis
