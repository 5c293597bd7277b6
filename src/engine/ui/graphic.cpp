/*
 * Passes the changes of a graphic on to those that must react: a new look to the canvas, a new
 * size to the rectangle. Both are looked up at each call, and without them nothing happens.
 */
#include "engine/ui/graphic.h"

#include "engine/base/type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

// Counted up before use, so the first graphic gets 1.
uint32_t lastId = 0;

}  // namespace

Graphic::Graphic(bool catchesPointer) : catchesPointer_(catchesPointer), id_(++lastId) {}

void Graphic::Describe(Members<Graphic>& m) {
  m.Base<Component>()("color", &Graphic::color_)("catchesPointer", &Graphic::catchesPointer_)("hitMargin",
                                                                                              &Graphic::hitMargin_);
}

void Graphic::SetColor(const Color& color) { Change(color_, color); }

void Graphic::SetCatchesPointer(bool catches) {
  if (catchesPointer_ == catches) return;
  catchesPointer_ = catches;
  const Rectangle* rectangle = Rectangle::Of(Object());
  if (rectangle && rectangle->GetCanvas()) rectangle->GetCanvas()->PlacesChanged();
}

// It isn't known here which members changed, so both the look and the size count as changed.
void Graphic::MembersChanged() {
  Redraw();
  SizesChanged();
}

void Graphic::Redraw() {
  const Rectangle* rectangle = Rectangle::Of(Object());
  if (rectangle && rectangle->GetCanvas()) rectangle->GetCanvas()->Redraw(*this);
}

void Graphic::SizesChanged() {
  if (Rectangle* rectangle = Rectangle::Of(Object())) rectangle->SizesChanged();
}

}  // namespace engine
