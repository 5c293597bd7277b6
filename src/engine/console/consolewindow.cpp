/*
 * Keeps a log view and a command line over the game, in a window that a layout provides. Logged
 * messages pass through an inbox that the listener fills under a lock, on whichever thread logs;
 * Update empties it into copies of a template line while the window is open. Keys go to HearKey,
 * changed text to Suggest and submitted text to Submit, which hands it to the Console. Submit and
 * Recall share the history and the position in it.
 */
#include "engine/console/consolewindow.h"

#include <algorithm>
#include <ranges>

#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/console/console.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr size_t MOST_LINES = 300;
constexpr size_t MOST_SUGGESTIONS = 12;
constexpr size_t OPENING_FINGERS = 4;
constexpr double OPENING_HOLD = 1;  // seconds

std::string Colored(const LogMessage& message) {
  if (message.level == LogLevel::INFO) return message.text;
  const char* color = message.level == LogLevel::WARNING ? "#FFD25E" : "#FF4F86";
  return std::string("<color=") + color + ">" + message.text + "</color>";
}

}  // namespace

void ConsoleWindow::Describe(Members<ConsoleWindow>& m) {
  m.Base<Component>()("keys", &ConsoleWindow::keys_)("window", &ConsoleWindow::window_)("view", &ConsoleWindow::view_);
  m("line", &ConsoleWindow::line_)("suggestions", &ConsoleWindow::suggestions_)("field", &ConsoleWindow::field_);
}
REGISTER_TYPE(ConsoleWindow);

void ConsoleWindow::Create() {
  if (SceneObject* built = Layouts::Current().Build("Console")) World::Current().KeepAcrossScenes(*built);
}

void ConsoleWindow::Created() {
  listener_ = ListenToLog([inbox = inbox_](const LogMessage& message) {
    const std::lock_guard lock(inbox->mutex);
    inbox->lines.push_back(Colored(message));
    // A closed window doesn't empty the inbox, so only the latest 300 lines are kept: the 301st
    // pushes out the first.
    if (inbox->lines.size() > MOST_LINES) inbox->lines.pop_front();
  });
  Console::Current().ShowAsked.Add(this, &ConsoleWindow::Open);
  field_->keyFilter = [this](int key) { return HearKey(key); };
  field_->Submitted.Add(this, &ConsoleWindow::Submit);
  field_->Changed.Add(this, &ConsoleWindow::Suggest);
}

bool ConsoleWindow::IsOpen() const { return window_->IsActiveSelf(); }

void ConsoleWindow::Open() {
  window_->SetActive(true);
  Input::Current().Focus(field_);
}

void ConsoleWindow::Close() { window_->SetActive(false); }

void ConsoleWindow::Update() {
  if (std::ranges::any_of(keys_, [](int key) { return Input::Current().WasKeyPressed(key); })) {
    if (IsOpen())
      Close();
    else
      Open();
  }
  WatchFingers();
  if (IsOpen()) ShowNewLines();
}

// For screens without keys.
void ConsoleWindow::WatchFingers() {
  const double now = TheClock().Time();
  if (Input::Current().Touches().size() != OPENING_FINGERS) return heldSince_.reset();
  if (!heldSince_) heldSince_ = now;
  if (now - *heldSince_ <= OPENING_HOLD) return;
  // Without this the window would be opened again in each frame while the fingers stay. Held since
  // 10.0, it opens in the first frame after 11.0.
  heldSince_ = now;
  Open();
}

void ConsoleWindow::ShowNewLines() {
  std::deque<std::string> lines;
  {
    // The swap keeps the lock short. The objects are built after it is released: should that log
    // something, the listener would lock the same mutex.
    const std::lock_guard lock(inbox_->mutex);
    lines.swap(inbox_->lines);
  }
  if (lines.empty()) return;
  // Asked before the lines are added, as they may change the answer. Whoever has scrolled up to
  // read stays there.
  const bool followed = view_->Part(Axis::VERTICAL) == 1 || view_->Seen(Axis::VERTICAL) == 1;
  SceneObject& content = view_->Content()->Object();
  for (std::string& text : lines) {
    SceneObject& line = World::Current().Copy(line_->Object(), &content);
    line.Get<Text>()->SetText(std::move(text));
    line.SetActive(true);
  }
  // The first child is the template.
  const auto& shown = content.Children();
  // Of 305 children those at 1 to 4 go, the oldest lines, and the template and 300 lines stay.
  // This counts on Destroy not shortening the list at once.
  for (size_t i = 1; i + MOST_LINES < shown.size(); ++i) shown[i]->Destroy();
  view_->Content()->LayOut();
  if (followed) view_->SetPart(Axis::VERTICAL, 1);
}

bool ConsoleWindow::HearKey(int key) {
  if (key == keys::ESCAPE || std::ranges::find(keys_, key) != keys_.end())
    Close();
  else if (key == keys::UP || key == keys::DOWN)
    Recall(key == keys::UP ? -1 : 1);
  else if (key == keys::TAB)
    field_->SetText(Console::Current().Completed(field_->GetText()));
  else
    return false;
  return true;
}

void ConsoleWindow::Submit(const std::string& submitted) {
  const std::string line = submitted;  // the field is emptied
  if (line.empty()) return;
  if (history_.empty() || history_.back() != line) history_.push_back(line);
  recalled_ = history_.size();
  field_->SetText("");
  // Echo comes before Run, so that the command stands in the log ahead of its results.
  Log("> " + Console::Current().Echo(line));
  Console::Current().Run(line);
}

void ConsoleWindow::Recall(int steps) {
  const auto last = static_cast<int>(history_.size());
  // Reckoned as int, so that a step back from 0 is clamped instead of wrapping. With three lines,
  // 3 shows an empty field and a step up leads to 2, the newest.
  recalled_ = static_cast<size_t>(std::clamp(static_cast<int>(recalled_) + steps, 0, last));
  field_->SetText(recalled_ < history_.size() ? history_[recalled_] : "");
}

// What the word may become, or else how the command is used.
void ConsoleWindow::Suggest(const std::string& line) {
  const Console& console = Console::Current();
  const Console::Texts candidates = line.empty() ? Console::Texts() : console.Candidates(line);
  std::string hint;
  for (const std::string& candidate : std::views::take(candidates, MOST_SUGGESTIONS)) hint += candidate + "   ";
  if (const Console::Command* command = console.Find(line); command && hint.empty())
    hint = command->Usage() + "   " + command->description;
  suggestions_->SetText(hint);
}

}  // namespace engine
