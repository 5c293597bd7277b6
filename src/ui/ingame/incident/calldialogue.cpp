#include "ui/ingame/incident/calldialogue.h"

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "core/audio/buttonassignment.h"
#include "engine/base/enumtable.h"
#include "engine/text/utf8.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr engine::EnumTable<SpeakerType::REDIRECTED, const char*> LOOK_OF_SPEAKER = {
    {"operatorLine", "callerLine", "redirectedLine"}};

DialoguePlayer& RunningDialogue() { return *GameManager::instance->callWindow->dialogue; }

std::string Shortened(std::string label) {
  constexpr size_t MAX_LENGTH = 100, LAST_GAP_FROM = 70;
  if (engine::Length(label) <= MAX_LENGTH) return label;
  const size_t gap = label.find_last_of(" ,.\n");
  const bool isLate = gap != label.npos && gap >= engine::Truncate(label, LAST_GAP_FROM).size();
  return std::string(isLate ? std::string_view(label).substr(0, gap) : engine::Truncate(label, LAST_GAP_FROM - 1)) +
         "[...]";
}

void FillLine(engine::SceneObject& row, const TranscriptLine& line) {
  const std::string_view own = LOOK_OF_SPEAKER[line.speaker];
  for (const char* look : LOOK_OF_SPEAKER) Part(row, look).SetActive(look == own && line.shown > 0);
  Part(row, own).GetInChildren<engine::Text>(true)->SetText(std::string(line.Shown()));
}

}  // namespace

void CallDialogue::Describe(engine::Members<CallDialogue>& m) {
  using D = CallDialogue;
  m.Base<Component>()("transcript", &D::transcript_)("lineTemplate", &D::lineTemplate_);
  m("answerTemplate", &D::answerTemplate_)("skipButton", &D::skipButton_)("endCallButton", &D::endCallButton_);
}
REGISTER_TYPE(CallDialogue);

void CallDialogue::Created() {
  ButtonAssignment::Assign(*skipButton_, [] { RunningDialogue().SkipPrintingText(); });
  ButtonAssignment::Assign(*endCallButton_, [] { GameManager::instance->callWindow->EndConversation(); });
  engine::Screen::Changed().Add(this, [this] { mustScroll_ = true; });
  if (!GameManager::instance) return;
  RunningDialogue().AnswersChanged.Add(this, &CallDialogue::ShowAnswers);
  GameManager::instance->callWindow->CallEnded.Add(this, &CallDialogue::Refresh);
}

bool CallDialogue::IsLive() const { return call_ && call_->rolling; }

void CallDialogue::Show(std::shared_ptr<Conversation> call) {
  if (call_) call_->TranscriptChanged.RemoveAll(this);
  call_ = std::move(call);
  if (call_) call_->TranscriptChanged.Add(this, &CallDialogue::ShowTranscript);
  finishedLines_ = 0;
  Refresh();
}

void CallDialogue::Refresh() {
  const bool isGivenUp = call_ && call_->callerGaveUp;
  Part(Object(), "callerGaveUp").SetActive(isGivenUp);
  Part(Object(), "callEnded").SetActive(!IsLive() && !isGivenUp);
  Part(Object(), "callControls").SetActive(IsLive());
  endCallButton_->SetInteractable(IsLive() && call_->incidentScene->ignorable);
  ShowTranscript();
  ShowAnswers();
}

void CallDialogue::ShowTranscript() {
  const auto rows = Repeat(*lineTemplate_, call_ ? call_->transcript.size() : 0);
  for (size_t i = finishedLines_; i < rows.size(); ++i) FillLine(*rows[i], call_->transcript[i]);
  finishedLines_ = rows.empty() ? 0 : rows.size() - 1;
  mustScroll_ = true;
}

void CallDialogue::ShowAnswers() {
  const auto answers = IsLive() ? RunningDialogue().Answers() : std::vector<ConversationElement*>();
  Repeat(*answerTemplate_, answers, [](engine::SceneObject& button, ConversationElement* answer) {
    SetText(button, "label", Shortened(answer->GetButtonText()));
    ButtonAssignment::Assign(*button.Get<engine::Button>(),
                             [answer] { RunningDialogue().ChooseDialogueOption(*answer); });
  });
  skipButton_->SetInteractable(answers.empty());
  mustScroll_ = true;
}

void CallDialogue::LateUpdate() {
  if (!std::exchange(mustScroll_, false)) return;
  engine::Rectangle::Of(Object())->LayOut();
  transcript_->SetPart(engine::Axis::VERTICAL, 1);
}

}  // namespace corvantis
