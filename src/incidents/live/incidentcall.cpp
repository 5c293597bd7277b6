// What an incident has and does only as a call.
#include "city/cityarea.h"
#include "city/district.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"

namespace corvantis {
namespace {

bool CityDials911() {
  const GameManager* game = GameManager::instance;
  if (!game || !game->cityArea) return false;
  const std::string& country = game->cityArea->districts.front()->CountryIso();
  return country == "US" || country == "CA";
}

void UseLocalEmergencyNumber(ConversationElement& line) {
  const bool is911 = CityDials911(), isGreeting = line.id == "1";
  if (is911 ? !line.possibilityToUse911
            : !line.possibilityToUse112 && !(isGreeting && IsCallFrom911(line.conversation.id)))
    return;
  const std::string_view foreign = is911 ? "112" : "911", local = is911 ? "911" : "112";
  for (size_t at = 0; (at = line.text.find(foreign, at)) != line.text.npos; at += local.size())
    line.text.replace(at, foreign.size(), local);
  if (!isGreeting) return;
  line.voice = is911 ? ResourcesLoader::Load911WhatsYourEmergency() : ResourcesLoader::Load112WhatsYourEmergency();
  line.audioResponse.reset();
}

std::shared_ptr<Conversation> NewConversation(const IncidentType& type, const IncidentDialog& dialog) {
  const auto conversation = std::make_shared<Conversation>(type.id);
  conversation->timeToSetLocation = conversation->timeLeftToSetLocation = type.timeToSetLocation;
  conversation->forceStart = type.forceStart;
  conversation->timeToExpired = type.timeToExpired;
  conversation->loadedFromPath = type.loadPath;
  conversation->LoadFrom(dialog);
  return conversation;
}

}  // namespace

void IncidentInstance::CreateConversation() {
  dialog = std::make_shared<IncidentDialog>(*type->dialog);
  conversation = NewConversation(*type, *dialog);
  const bool isFrom911 = type->id.find("c_911") != type->id.npos;
  if (isFrom911 && scenes.empty())
    engine::LogError("instance.conversation.id=" + type->id + "false instance.Scenes.Count > 0");
  else if (isFrom911)
    scenes.front()->isCallerScene = true;
  if (const auto caller = std::ranges::find(scenes, true, &IncidentScene::isCallerScene); caller != scenes.end())
    conversation->incidentScene = *caller;
  for (const GenericIncidentElementTemplate& source : type->dialog->dialogTimers) {
    dialogTimers.push_back(std::make_shared<DialogTimer>());
    dialogTimers.back()->TakeIdAndActions(source);
    Exec(engine::Value::Of(dialogTimers.back()), source.properties);
  }
  for (const IncidentDialogOptionTemplate& option : type->dialog->options) {
    const auto line = conversation->GetElementByID(option.id, true);
    AddIdMapping(option.id, engine::Value::Of(line));
    Exec(engine::Value::Of(line), option.properties);
    UseLocalEmergencyNumber(*line);
  }
}

}  // namespace corvantis
