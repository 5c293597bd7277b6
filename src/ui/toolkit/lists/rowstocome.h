// The rest of a long list: its rows come a few a frame, those in view first, and all of them when a script or a test
// looks for an element in vain. Until then stand-ins keep their room, so that the list and its scroll bar don't move.
#pragma once
#include <functional>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

class RowsToCome final : public engine::Component {
 public:
  static constexpr size_t AT_ONCE = 6;           // what a list makes itself, in the frame in which it is filled
  using MakeRows = std::function<void(size_t)>;  // so many more

  // Below the object that holds the rows. What was to come there before doesn't.
  static void Await(engine::SceneObject& holder, const engine::SceneObject& firstRow, size_t count, MakeRows make);
  static void Cancel(engine::SceneObject& holder);
  static void Finish(engine::SceneObject& holder);

 private:
  void Created() override;
  void LateUpdate() override;
  size_t CountInView() const;
  void Make(size_t count);
  void Clear(size_t count);

  std::vector<engine::SceneObject*> standIns_;
  MakeRows make_;
};

}  // namespace corvantis
