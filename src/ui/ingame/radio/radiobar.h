// What was said on the radio in this duty, the newest first. A click on a line shows who said it.
#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Text;
}

namespace corvantis {

class Unit;
struct RadioReport;

class RadioBar final : public engine::Component {
 public:
  static constexpr const char* typeName = "RadioBar";
  static void Describe(engine::Members<RadioBar>& members);

  engine::Event<> OnListShown;

 private:
  struct Line {
    std::string speaker, incident, text, time;
    bool isUrgent = false;
    engine::Ref<Unit> unit;
    std::optional<engine::Vector3> place;
  };

  void Created() override;
  void ClearBar();
  void NewReport(const RadioReport& report);
  void ShowNewest(const Line& line);
  void Update() override;
  static void FillLine(engine::SceneObject& row, const Line& line);

  engine::Ref<engine::SceneObject> feed_, lineTemplate_, noMessages_, unheard_;
  std::vector<engine::Ref<engine::Text>> newestLines_;  // a place for each form of the screen
  int maxAmountOfMessages_ = 30;
  std::deque<Line> lines_;
  bool isStale_ = true, wasOpen_ = false;
};

}  // namespace corvantis
