// The twelve hours of a duty as a line, with a tick for each incident: <include layout="ShiftLine" name="shiftLine"/>
#pragma once
#include <vector>

#include "content/incidents/scenetype.h"
#include "engine/scene/component.h"

namespace engine {
class Bar;
class Rectangle;
}  // namespace engine

namespace corvantis {

struct ShiftTick {
  float part = 0;  // of the shift
  SceneType type = SceneType::UNKNOWN;
};

class ShiftLine final : public engine::Component {
 public:
  static constexpr const char* typeName = "ShiftLine";
  static void Describe(engine::Members<ShiftLine>& members);

  void SetHours(bool isNight);
  void SetProgress(float part);
  void SetTicks(const std::vector<ShiftTick>& ticks);

 private:
  engine::Ref<engine::Bar> passed_;
  engine::Ref<engine::Rectangle> now_;
  engine::Ref<engine::SceneObject> hourTemplate_, tickTemplate_;
};

}  // namespace corvantis
