// What is written in a text field, with the caret and the selection. It stands where the field's placeholder
// does, in the same style.
#pragma once
#include <string>

#include "engine/text/textlayout.h"
#include "engine/ui/graphic.h"

namespace engine {

class Text;
class TextEdit;

class FieldText final : public Graphic {
 public:
  static constexpr const char* typeName = "FieldText";
  static void Describe(Members<FieldText>& members);

  void Show(const TextEdit& edit, const Text* placeholder, bool hasCaret);
  // The place in the text at a point of the screen.
  size_t IndexAt(Vector2 screen) const;
  // From a place one line up (-1) or down (1); where there is none, to the text's start or end.
  size_t Beside(size_t index, int lines) const;

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  void RectChanged() override { inPlace_ = false; }
  void Place() const;
  void MakeLayout() const;
  // Hidden texts show one dot for each code point.
  size_t ToShown(size_t index) const;
  size_t FromShown(size_t index) const;
  void DrawSelection(DrawList& list, const DrawPlace& place, Vector2 corner) const;

  Color selection_ = CLEAR;
  Ref<const Text> placeholder_;
  std::string text_;
  size_t caret_ = 0, selectionStart_ = 0, selectionEnd_ = 0;
  bool hasCaret_ = false, hasLines_ = false, isHidden_ = false;

  mutable bool made_ = false, inPlace_ = false;
  mutable TextLayout layout_;
  mutable Rect area_;      // for the text, from the field's lower left corner
  mutable Vector2 start_;  // where the layout's lower left corner stands in it, so that the caret is seen
};

}  // namespace engine
