// Slides open to the height of its element "content", and shut. It stands in a Column:
//   <Rectangle name="body" style="collapse"><Column name="content" left="0" right="0" top="0"> …
#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class UiCollapse final : public engine::Component {
 public:
  static constexpr const char* typeName = "UiCollapse";
  static void Describe(engine::Members<UiCollapse>& members);

  bool IsExpanded() const { return expanded_; }
  void Expand(std::function<void()> onEnd = {}) { Slide(true, std::move(onEnd)); }
  void Collapse() { Slide(false, {}); }
  void SetExpandedImmediately(bool expanded);

 private:
  void Enabled() override { SetExpandedImmediately(expanded_); }
  void LateUpdate() override { Show(); }
  void Slide(bool expanded, std::function<void()> onEnd);
  engine::Routine Sliding(std::function<void()> onEnd);
  void Show();

  engine::Ref<engine::Rectangle> content_;
  bool expanded_ = false;
  float open_ = 0;
  engine::Routines::Id sliding_ = 0;
};

}  // namespace corvantis
