#include "calls/dialogueplayer.h"

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>

#include "calls/callsound.h"
#include "calls/conversation.h"
#include "calls/typingplan.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "content/calls/callids.h"
#include "core/collections/lists.h"
#include "core/collections/weightedset.h"
#include "duty/gamemanager.h"
#include "engine/audio/clip.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "incidents/live/incidentinstance.h"
#include "scenarios/dutystory.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

using Lines = std::vector<ConversationElement*>;

const IncidentsConfig& CallSettings() { return *Config::instance().devConfig.incidents; }
bool QuickQuotes() { return Config::instance().playerConfig.quickQuotes; }

// "back" stands for what is left of the choice before. That one may lead back further, but never in a circle.
void CollectAnswers(ConversationElement* line, Lines& answers, Lines& visited) {
  if (!line || std::ranges::count(visited, line)) return;
  visited.push_back(line);
  for (ConversationElement* answer : line->answers) {
    if (answer->wasClicked) continue;
    if (answer->id != "back")
      AddDistinct(answers, answer);
    else if (line->cameHereFrom)
      CollectAnswers(line->cameHereFrom->cameHereFrom, answers, visited);
  }
}

// Several that all have the usual weight are more likely an oversight than a draw.
bool IsAmbiguous(const Lines& reactions) {
  const auto hasUsualWeight = [](const auto* line) { return line->chanceToPlay == ConversationElement::USUAL_CHANCE; };
  return reactions.size() > 1 && std::ranges::all_of(reactions, hasUsualWeight);
}

}  // namespace

void DialoguePlayer::Created() { sound_ = &engine::World::Current().Create("CallSound", &Object()).Add<CallSound>(); }

void DialoguePlayer::Play(std::shared_ptr<IncidentInstance> instance, const CallRequest& request) {
  instance_ = std::move(instance);
  conversation_ = instance_->conversation;
  planedAnswered = request.planedAnswered;
  test_ = request.test;
  saidOnArrive_ = false;
  SetBackgroundSound(conversation_->id + "_0", 1);
  Say(*conversation_->start);
}

void DialoguePlayer::Stop() {
  if (!conversation_) return;
  StopRoutines();
  CompleteLine();
  sound_->Stop();
  SetAnswers({});
  currentConvEle = nullptr;
  conversation_ = nullptr;
  instance_ = nullptr;
}

void DialoguePlayer::Update() {
  if (!WaitingForAnswer()) return;
  const auto onArrive = conversation_->canTriggerOnArrive ? conversation_->GetElementByID("onarrive") : nullptr;
  if (onArrive && !std::exchange(saidOnArrive_, true)) return Say(*onArrive);
  timeWaited_ += GameManager::instance->gameStopped ? 0 : engine::TheClock().FrameTime();
  const float usual = CallSettings().timeBetweenReminders + CallSettings().delayForCallerCaptionSec;
  if (timeWaited_ > usual * patience) Remind();
}

std::shared_ptr<ConversationElement> DialoguePlayer::Reminder(int number) const {
  return conversation_->GetElementByID(number == 1 ? "reminder" : "reminder" + std::to_string(number));
}

// Each is said once in a call. A caller who has none left waits as long, in silence. With the last one he takes his
// leave, so it isn't said while he has patience for another.
void DialoguePlayer::Remind() {
  timeWaited_ = 0;
  if (Reminder(reminderID_++)) {
    const bool isLastWait = !Reminder(reminderID_);
    int number = 1;
    while (Reminder(number) && Reminder(number)->wasClicked) ++number;
    if (const auto reminder = Reminder(number); reminder && (isLastWait || Reminder(number + 1))) {
      reminder->wasClicked = true;
      StopRoutines();
      StartRoutine(Speak(reminder.get()));
    }
    return;
  }
  engine::Log("call timeout");
  CallerGaveUp();
}

void DialoguePlayer::ChooseDialogueOption(ConversationElement& answer) {
  if (!std::ranges::count(answers_, &answer) || GameManager::instance->gameStopped) return;
  engine::Log("Chosen option " + answer.id + " in " + conversation_->id);
  Analytics::LogEvent({"DIALOGUE_" + conversation_->id, answer.id, "CAME FROM " + currentConvEle->id});
  Say(answer);
}

void DialoguePlayer::SkipPrintingText() { sound_->SetSpeed(speed_ = CallSettings().skipSpeed); }

void DialoguePlayer::SetBackgroundSound(const std::string& name, float startVolume) {
  if (!conversation_) return;
  sound_->SetBackground(ResourcesLoader::GetAudioClip(name, conversation_->loadedFromPath, true), startVolume);
}

void DialoguePlayer::Say(ConversationElement& first) {
  StopRoutines();
  SetAnswers({});
  StartRoutine(Talk(instance_, &first));
}

// It holds the call, since a line's script may end it.
engine::Routine DialoguePlayer::Talk(std::shared_ptr<IncidentInstance> call, ConversationElement* line) {
  while (line) {
    line->cameHereFrom = std::exchange(currentConvEle, line);
    if (line->speakerType == SpeakerType::OPERATOR) line->wasClicked = true;
    co_await Speak(line);
    call->Exec(engine::Value::Of(call), line->actionOnEnd);
    line = call->conversation->rolling ? NextLine() : nullptr;
  }
}

engine::Routine DialoguePlayer::Speak(ConversationElement* line) {
  const bool isOperator = line->speakerType == SpeakerType::OPERATOR;
  const bool isMuted = test_ || (isOperator && Config::instance().playerConfig.options.audio.muteOperator);
  const float delay = isOperator || QuickQuotes() ? 0 : CallSettings().delayForCallerCaptionSec;
  const auto voice = isMuted ? nullptr : line->Voice();
  speed_ = 1;
  sound_->Speak(voice, delay);
  if (!line->bgsound.empty()) SetBackgroundSound(line->bgsound);

  const TypingPlan plan(line->GetConvText(), voice ? voice->Length() : 0);
  CompleteLine();
  conversation_->transcript.push_back({line->speakerType, plan.Text()});
  conversation_->TranscriptChanged();
  const bool isTyped = !test_ && !QuickQuotes() && line->speakerType != SpeakerType::REDIRECTED;
  if (isTyped) co_await Pause(delay);
  if (isTyped) co_await Type(plan);
  CompleteLine();
  co_await Pause(test_ ? 0 : plan.PauseAfter());
  while (!QuickQuotes() && sound_->IsSpeaking()) co_await engine::NextFrame();
  co_await engine::Until([] { return !GameManager::instance->gameStopped; });
}

engine::Routine DialoguePlayer::Type(TypingPlan plan) {
  for (float time = 0; time < plan.Duration(); time += TimeStep()) {
    Show(plan.BytesShownAt(time));
    co_await engine::NextFrame();
  }
}

engine::Routine DialoguePlayer::Pause(float seconds) {
  for (; seconds > 0; seconds -= TimeStep()) co_await engine::NextFrame();
}

float DialoguePlayer::TimeStep() const {
  return GameManager::instance->gameStopped ? 0 : engine::TheClock().FrameTime() * speed_;
}

void DialoguePlayer::Show(size_t bytes) {
  if (std::exchange(conversation_->transcript.back().shown, bytes) != bytes) conversation_->TranscriptChanged();
}

void DialoguePlayer::CompleteLine() {
  if (!conversation_->transcript.empty()) Show(conversation_->transcript.back().text.size());
}

// Null where the player is to choose, or the call is over.
ConversationElement* DialoguePlayer::NextLine() {
  if (currentConvEle->id == "end" && !currentConvEle->hangUpInNextElement) {
    engine::LogError(conversation_->id + ": Conversation should have been ended by 'end' element - ending NOW!");
    Finished();
    return nullptr;
  }
  ConversationElement* reaction = currentConvEle->speakerType == SpeakerType::OPERATOR ? DrawReaction() : nullptr;
  return reaction ? AsSaidToday(reaction) : OfferAnswers();
}

ConversationElement* DialoguePlayer::AsSaidToday(ConversationElement* line) const {
  const bool hasQuaked = GameManager::instance->story->disasters.hasQuaked;
  const auto afterQuake = hasQuaked ? conversation_->GetElementByID(line->id + "_quake") : nullptr;
  return afterQuake ? afterQuake.get() : line;
}

ConversationElement* DialoguePlayer::DrawReaction() {
  Lines reactions = currentConvEle->answers;
  std::erase_if(reactions,
                [](const auto* line) { return line->wasClicked || line->speakerType == SpeakerType::OPERATOR; });
  if (const auto planned = planedAnswered.find(currentConvEle->id); planned != planedAnswered.end())
    for (ConversationElement* line : reactions)
      if (boost::iequals(line->id, planned->second)) return line;
  if (IsAmbiguous(reactions) && !IsCallFrom911(conversation_->id))
    engine::LogError(engine::Format("{0}: More than one active option after operator conversation element {1}",
                                    conversation_->id, currentConvEle->id));
  const auto weight = [](ConversationElement* const& line) { return std::max(line->chanceToPlay, 0.0f); };
  return WeightedSet<ConversationElement*>(reactions, weight).RandomElement();
}

ConversationElement* DialoguePlayer::OfferAnswers() {
  Lines answers, visited;
  CollectAnswers(currentConvEle, answers, visited);
  if (answers.size() < 2) return answers.empty() ? FallBackToEnd() : answers.front();
  timeWaited_ = 0;
  reminderID_ = 1;
  SetAnswers(std::move(answers));
  return nullptr;
}

ConversationElement* DialoguePlayer::FallBackToEnd() {
  const std::string fault =
      engine::Format("{0}: No options to use after line {1} - this indicates improper call structure",
                     conversation_->id, currentConvEle->id);
  IsCallFrom911(conversation_->id) ? engine::LogWarning(fault) : engine::LogError(fault);
  ConversationElement* end = conversation_->GetElementByID("end").get();
  if (end && !end->cameHereFrom) return end;
  Finished();
  return nullptr;
}

void DialoguePlayer::SetAnswers(Lines answers) {
  if (answers == answers_) return;
  answers_ = std::move(answers);
  AnswersChanged();
}

}  // namespace corvantis
