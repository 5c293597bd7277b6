#include "ui/toolkit/map/markstem.h"

#include <cmath>

#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

void MarkStem::Describe(engine::Members<MarkStem>& m) {
  m.Base<Component>()("line", &MarkStem::line_)("foot", &MarkStem::foot_);
}
REGISTER_TYPE(MarkStem);

void MarkStem::Show(engine::Vector2 offset) {
  const float length = offset.Length();
  Object().SetLocalRotation(
      engine::Quaternion::Euler({0, 0, std::atan2(-offset.x, offset.y) / engine::DEGREES_TO_RADIANS}));
  line_->SetSize(engine::Axis::VERTICAL, length);
  line_->SetPosition({0, -length / 2});
  foot_->SetPosition({0, -length});
}

}  // namespace corvantis
