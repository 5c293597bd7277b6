#include "engine/console/consolewindow.h"

#include <algorithm>

#include "engine/base/type.h"
#include "engine/console/console.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/layouts.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/scrollview.h"
#include "engine/ui/text.h"
#include "engine/ui/textfield.h"

namespace engine {
namespace {

constexpr size_t MOST_LINES = 300;
constexpr size_t MOST_SUGGESTIONS = 12;

std::string Colored(const LogMessage& message) {
  if (message.level == LogLevel::INFO) return message.text;
  const char* color = message.level == LogLevel::WARNING ? "#FFD25E" : "#FF4F86";
  return std::string("<color=") + color + ">" + message.text + "</color>";
}

// What all of them begin with.
std::string CommonStart(const std::vector<std::string>& texts) {
  std::string start = texts.front();
  for (const std::string& text : texts) start.erase(std::ranges::mismatch(start, text).in1, start.end());
  return start;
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
  if (std::ranges::any_of(keys_, [](int key) { return Input::Current().WasKeyPressed(key); }))
    IsOpen() ? Close() : Open();
  if (IsOpen()) ShowNewLines();
}

void ConsoleWindow::ShowNewLines() {
  std::deque<std::string> lines;
  {
    const std::lock_guard lock(inbox_->mutex);
    lines.swap(inbox_->lines);
  }
  if (lines.empty()) return;
  const bool followed = view_->Part(Axis::VERTICAL) == 1 || view_->Seen(Axis::VERTICAL) == 1;
  SceneObject& content = view_->Content()->Object();
  for (std::string& text : lines) {
    SceneObject& line = World::Current().Copy(line_->Object(), &content);
    line.Get<Text>()->SetText(std::move(text));
    line.SetActive(true);
  }
  // The first child is the template.
  const auto& shown = content.Children();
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
    Complete();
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
  Log("> " + line);
  Console::Current().Run(line);
}

void ConsoleWindow::Recall(int steps) {
  const auto last = static_cast<int>(history_.size());
  recalled_ = static_cast<size_t>(std::clamp(static_cast<int>(recalled_) + steps, 0, last));
  field_->SetText(recalled_ < history_.size() ? history_[recalled_] : "");
}

void ConsoleWindow::Complete() {
  const std::string& line = field_->GetText();
  const std::vector<std::string> candidates = Console::Current().Complete(line);
  if (candidates.empty()) return;
  const std::string before = line.substr(0, line.find_last_of(' ') + 1);
  field_->SetText(before + CommonStart(candidates) + (candidates.size() == 1 ? " " : ""));
}

void ConsoleWindow::Suggest(const std::string& line) {
  std::string names;
  size_t count = 0;
  if (!line.empty())
    for (const std::string& candidate : Console::Current().Complete(line)) {
      if (++count > MOST_SUGGESTIONS) break;
      names += candidate + "   ";
    }
  suggestions_->SetText(names);
}

}  // namespace engine
