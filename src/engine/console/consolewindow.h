// The console as a window over the game: what is logged, and a line for commands with completion and history.
// A key, four fingers held on the screen or Console::Show opens it.
#pragma once
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/scene/component.h"

namespace engine {

class ScrollView;
class Text;
class TextField;

class ConsoleWindow final : public Component {
 public:
  static constexpr const char* typeName = "ConsoleWindow";
  static void Describe(Members<ConsoleWindow>& members);

  // From the layout "Console"; it outlives scene changes.
  static void Create();

  bool IsOpen() const;
  void Open();
  void Close();

 private:
  void Created() override;
  void Update() override;

  void WatchFingers();
  void ShowNewLines();
  bool HearKey(int key);
  void Submit(const std::string& line);
  void Recall(int steps);
  void Suggest(const std::string& line);

  std::vector<int> keys_;  // that open and close it
  Ref<SceneObject> window_;
  Ref<ScrollView> view_;
  Ref<Text> line_;  // the template of a logged line
  Ref<Text> suggestions_;
  Ref<TextField> field_;

  std::vector<std::string> history_;
  size_t recalled_ = 0;  // what the field shows of it; its size: none
  std::optional<double> heldSince_;

  LogListener listener_;
  // Messages come from any thread, even while the window ends.
  struct Inbox {
    std::mutex mutex;
    std::deque<std::string> lines;
  };
  std::shared_ptr<Inbox> inbox_ = std::make_shared<Inbox>();
};

}  // namespace engine
