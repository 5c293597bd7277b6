// Base of everything that an element shows. An object may have several: the first lies behind.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class DrawList;

// Where a graphic is drawn.
struct DrawPlace {
  Rect rect;
  float scale = 1;  // screen pixels in one pixel of the rectangle
  float alpha = 1;  // of the groups around it

  Color Tint(const Color& color) const { return color.WithAlpha(color.a * alpha); }
  // With its edges on whole screen pixels, so that pictures stay crisp.
  Rect OnPixels(const Rect& part) const {
    auto snap = [&](float value) { return Round(value * scale) / scale; };
    return Rect::FromCorners({snap(part.x), snap(part.y)}, {snap(part.Right()), snap(part.Top())});
  }
};

class Graphic : public Component {
 public:
  static constexpr const char* typeName = "Graphic";
  static void Describe(Members<Graphic>& members);

  const Color& GetColor() const { return color_; }
  virtual void SetColor(const Color& color);
  // Whether the pointer stops here. Panels and pictures do, texts don't.
  bool CatchesPointer() const { return catchesPointer_; }
  void SetCatchesPointer(bool catches) { catchesPointer_ = catches; }

  // It also catches the pointer so far outside its rectangle: small buttons are larger for a finger.
  float HitMargin() const { return hitMargin_; }

  void MembersChanged() override;

  virtual void Draw(DrawList& list, const DrawPlace& place) const = 0;

 protected:
  explicit Graphic(bool catchesPointer = true);
  void Redraw();        // call it when the look changed
  void SizesChanged();  // and this when it also needs another size
  template <class T>
  void Change(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Redraw();
  }

 private:
  friend class CanvasPicture;

  Color color_ = WHITE;
  bool catchesPointer_;
  float hitMargin_ = 0;
  uint32_t id_;      // no other graphic has it
  size_t part_ = 0;  // of the canvas's picture
};

}  // namespace engine
