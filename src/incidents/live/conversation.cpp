/*
 * Turns the templates of a call into linked dialogue lines and offers the call to scripts.
 * LoadFrom sends each template through SetElementFrom, which finds or makes its line by id and
 * fills in text, answers, speaker and sound. Lines may name answers that come later, since
 * GetElementByID makes those as stubs to be filled in their turn. The conversation owns its lines;
 * the pointers between them are plain ones.
 */
#include "incidents/live/conversation.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/location.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "content/incidents/templates.h"
#include "core/geo/mercator.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/text/utf8.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"

namespace corvantis {
namespace {

SpeakerType SpeakerOf(const IncidentDialogOptionTemplate& option) {
  // The words are looked for anywhere in the lower-case name, operator first: "Redirected
  // Operator" counts as OPERATOR. A name that is empty or unknown is logged and still gets a
  // speaker, so loading goes on.
  const std::string speaker = engine::ToLower(option.callOperator);
  const auto names = [&](const char* word) { return speaker.find(word) != speaker.npos; };
  if (names("operator")) return SpeakerType::OPERATOR;
  if (names("redirected")) return SpeakerType::REDIRECTED;
  if (speaker.empty())
    engine::LogError(engine::Format("{0}: Dialog option {1} does not contain operator", option.where, option.id));
  else if (!names("caller") && !names("dispatcher"))
    engine::LogError(engine::Format("{0}: Unrecognized operator {1} for dialog option {2}", option.where,
                                    option.callOperator, option.id));
  return SpeakerType::CALLLER;
}

std::string TextOfLine(const IncidentDialogOptionTemplate& option, const std::string& callId) {
  const std::string key = "incident." + callId + ".dialog." + option.id;
  if (std::string text; LXManager::TryGet(key, text) && !text.empty()) return LXManager::Get(key);
  engine::LogWarning("empty string for key: " + key);
  return option.texten.empty() ? "(not set)" : option.texten;
}

engine::Vector2 CallerInMetres(const Conversation& call) {
  const auto location = call.incidentScene ? call.incidentScene->location : nullptr;
  // Without a scene or a location this is the origin, so the latitude and longitude that scripts
  // read still yield a number.
  return location ? GameManager::instance->cityArea->PosMapper().ToWorldSpace(location->position) : engine::Vector2();
}

}  // namespace

REGISTER_TYPE(Conversation);

void Conversation::Describe(engine::Members<Conversation>& m) {
  using C = Conversation;
  m("id", &C::id)("specialAttribute", &C::specialAttribute);
  m("timeToSetLocation", &C::timeToSetLocation)("timeLeftToSetLocation", &C::timeLeftToSetLocation);
  m("forceStart", &C::forceStart)("amountOfCorrectAnswer", &C::amountOfCorrectAnswer);
  m("timeToExpired", &C::timeToExpired)("canTriggerOnArrive", &C::canTriggerOnArrive);
  m("settingLocation", &C::settingLocation);
  m.Property("incidentScene", &C::incidentScene);
  m.Property("loadedFromPath", [](const C* call) { return call->loadedFromPath; });
  m.Property("text", &C::Text);
  m.Property("callIncidentLatitude",
             [](const C* call) { return MercatorProjection::metersToLat(CallerInMetres(*call).y); });
  m.Property("callIncidentLongtitude",
             [](const C* call) { return MercatorProjection::metersToLon(CallerInMetres(*call).x); });
  m.Property("rolling", [](const C* call) { return call->rolling; });
  m.Property("isLocationSet", [](const C* call) { return call->isLocationSet; });
}

void Conversation::LoadFrom(const IncidentDialog& dialog) {
  engine::Log("new conversation: " + id);
  for (const auto& [lineId, option] : dialog.AllOptions()) SetElementFrom(*option);
  // Looked up last, once all lines exist. Without a line "1", start is null.
  start = GetElementByID("1").get();
}

void Conversation::SetElementFrom(const IncidentDialogOptionTemplate& option) {
  ConversationElement& element = *GetElementByID(option.id, true);
  element.text = TextOfLine(option, id);
  for (const std::string* answer : {&option.option1, &option.option2, &option.option3}) element.AddAnswer(*answer);
  element.speakerType = SpeakerOf(option);
  element.actionOnEnd = option.actionOnEnd;
  // The clip is sought by folder, call and line id. Voice must come after this and after the
  // speaker type, as it reads both.
  element.audioResponse.emplace(loadedFromPath, id, option.id);
  if (!Config::instance().devConfig.optimizationConfig->LoadAudioCallsSlowly) element.Voice();
}

std::shared_ptr<ConversationElement> Conversation::GetElementByID(const std::string& elementId, bool create) {
  if (const auto found = conversationElements.find(elementId); found != conversationElements.end())
    return found->second;
  if (!create) return nullptr;
  return conversationElements.try_emplace(elementId, std::make_shared<ConversationElement>(*this, elementId))
      .first->second;
}

std::string Conversation::Text() const {
  std::string text;
  for (const TranscriptLine& line : transcript) text.append(line.Shown()) += '\n';
  return text;
}

void Conversation::SetCallerScene(std::string_view sceneId) {
  // Needs a caller's scene whose incident still exists. An unknown id is logged and changes
  // nothing.
  const auto chosen = incidentScene->incident.lock()->FindScene(sceneId);
  if (!chosen) return engine::LogError(engine::Format("Current call, don't contain scene with id: {0}", sceneId));
  // The old scene goes off before the new one goes on, so choosing the present one again leaves it
  // on.
  incidentScene->isCallerScene = incidentScene->isActive = false;
  chosen->isCallerScene = chosen->isActive = true;
  incidentScene = chosen;
}

float Conversation::GetSetLocationProgress() const {
  // With 240 seconds in all and 60 left this is 1 - 0.25 = 0.75. A total of 0 or less gives 0,
  // which also avoids dividing by zero.
  return timeToSetLocation > 0 ? std::clamp(1 - timeLeftToSetLocation / timeToSetLocation, 0.0f, 1.0f) : 0;
}

}  // namespace corvantis
