#pragma once
#include <memory>
#include <string>
#include <vector>

#include "calls/callrequest.h"
#include "engine/scene/component.h"

namespace corvantis {

class CallSound;
class Conversation;
class ConversationElement;
class IncidentInstance;
class TypingPlan;

// Walks the dialogue of the call that was picked up: types each line into the transcript in step with its voice, runs
// its script, draws the caller's reactions and waits for the player's answers.
class DialoguePlayer final : public engine::Component {
 public:
  void Play(std::shared_ptr<IncidentInstance> instance, const CallRequest& request);
  void Stop();
  engine::Event<> Finished;      // nothing is left to say
  engine::Event<> CallerGaveUp;  // after the last reminder

  ConversationElement* currentConvEle = nullptr;  // said last, reminders aside
  PlannedAnswers planedAnswered;
  float patience = 1;  // factor on the time that callers wait for an answer

  // What the player may say now; none while a line is spoken.
  const std::vector<ConversationElement*>& Answers() const { return answers_; }
  bool WaitingForAnswer() const { return !answers_.empty(); }
  engine::Event<> AnswersChanged;
  // Does nothing unless the answer is one of Answers().
  void ChooseDialogueOption(ConversationElement& answer);
  // Hurries the line that is being spoken.
  void SkipPrintingText();

  // A clip of the call's folder, which fades in and loops.
  void SetBackgroundSound(const std::string& name, float startVolume = 0);

 private:
  void Created() override;
  void Update() override;

  void Choose(ConversationElement& answer);
  void LogChoice(const ConversationElement& answer) const;
  void BreakOff();
  void Say(ConversationElement& first);
  engine::Routine Talk(std::shared_ptr<IncidentInstance> call, ConversationElement* line);
  engine::Routine Speak(ConversationElement* line);
  engine::Routine Type(TypingPlan plan);
  engine::Routine Pause(float seconds);
  float TimeStep() const;
  void Show(size_t bytes);
  void CompleteLine();

  ConversationElement* NextLine();
  ConversationElement* DrawReaction();
  ConversationElement* ApplyPlan() const;
  ConversationElement* OfferAnswers();
  ConversationElement* FallBackToEnd();
  void SetAnswers(std::vector<ConversationElement*> answers);
  void Remind();

  std::shared_ptr<IncidentInstance> instance_;
  std::shared_ptr<Conversation> conversation_;
  engine::Ref<CallSound> sound_;
  std::vector<ConversationElement*> answers_;
  bool test_ = false;
  bool saidOnArrive_ = false;
  float speed_ = 1;
  float timeWaited_ = 0;  // for an answer, in real seconds
  int reminderID_ = 1;
};

}  // namespace corvantis
