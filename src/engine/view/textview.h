// A text in the object's x and y. Its lengths are pixels, of which some make a unit; the letters are drawn as sharp as
// the camera sees them.
#pragma once
#include <memory>
#include <string>

#include "engine/text/textlayout.h"
#include "engine/text/textstyle.h"
#include "engine/view/view.h"

namespace engine {

class TextView final : public View {
 public:
  static constexpr const char* typeName = "TextView";
  static void Describe(Members<TextView>& members);

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  const TextStyle& Style() const { return style_; }
  void SetStyle(const TextStyle& style);
  void SetPixelsPerUnit(float pixels) { pixelsPerUnit_ = pixels; }

 private:
  void MembersChanged() override { Remake(); }
  void Show(RenderQueue& queue, const Camera& camera) const override;
  void Remake() { made_ = false; }
  const TextLayout& Layout() const;

  std::string text_;
  TextStyle style_;
  Vector2 box_;  // what it is aligned and wrapped in, around the object's place; where a side is 0, the text decides
  float pixelsPerUnit_ = 100;
  mutable TextLayout layout_;
  mutable bool made_ = false;
  mutable std::shared_ptr<const DrawList> drawing_;  // none: to be drawn
  mutable float drawnScale_ = 0;                     // screen pixels for each of the text's
};

}  // namespace engine
