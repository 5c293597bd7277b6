#include "units/radio/radio.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr double LINE_SECONDS = 2.5;  // about as long as one is spoken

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

void Radio::Tell(Unit& unit, RadioLine line, RadioDetails details) {
  const RadioMessage& message = GetRadioMessage(line);
  if (!MaySpeak(unit, message) || (message.onlyOneSpeaker && IsSaying(line))) return;
  const auto driver = unit.squad->GetDriver();
  if (!driver) {
    // Between duties a vehicle may stand without a crew.
    if (GameManager::instance->IsOnDuty())
      engine::LogError("TellOnRadioRoutine squad==null || squad.GetDriver() == null");
    return;
  }
  if (details.parameter && details.parameter->empty()) {
    engine::LogError("RadioTooltip parameter is bad fix me pls");
    details.parameter = "???";
  }
  saidAt_[line] = engine::TheClock().Time();
  const std::string id(message.id), variant = message.variants ? std::to_string(wording_.Below(message.variants)) : "";
  const std::string key = "text.radio.rvoice_" + id + (variant.empty() ? "" : "_") + variant + "_short";
  Said({.message = &message,
        .text = LXManager::GetFormat(key, details.parameter.value_or("")),
        .incident = std::move(details.incident),
        .clip = VoiceFolder(*driver) + id + variant,
        .unit = &unit,
        .stays = std::move(details.stays)});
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
