/*
 * Lets an object override the sizes that its layout would work with. Apply writes the values that
 * are set over the measured ones, and the setters pass changes on to the object's rectangle so
 * that sizes are worked out again.
 */
#include "engine/ui/layout/layoutelement.h"

#include <algorithm>

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"

namespace engine {

void LayoutElement::Describe(Members<LayoutElement>& m) {
  using E = LayoutElement;
  m.Base<Component>()("minWidth", &E::minWidth_)("minHeight", &E::minHeight_);
  m("preferredWidth", &E::preferredWidth_)("preferredHeight", &E::preferredHeight_);
  m("maxWidth", &E::maxWidth_)("maxHeight", &E::maxHeight_);
  m("flexibleWidth", &E::flexibleWidth_)("flexibleHeight", &E::flexibleHeight_);
  m("ignoresLayout", &E::ignoresLayout_);
}
REGISTER_TYPE(LayoutElement);

void LayoutElement::Set(float& member, float value) {
  if (member == value) return;
  member = value;
  if (Rectangle* rectangle = Rectangle::Of(Object())) rectangle->SizesChanged();
}

void LayoutElement::SetMinimum(Axis axis, float size) { Set(axis == Axis::HORIZONTAL ? minWidth_ : minHeight_, size); }
void LayoutElement::SetPreferred(Axis axis, float size) {
  Set(axis == Axis::HORIZONTAL ? preferredWidth_ : preferredHeight_, size);
}
void LayoutElement::SetIgnoresLayout(bool ignores) {
  if (ignoresLayout_ == ignores) return;
  ignoresLayout_ = ignores;
  // The parent has to hear of this one as well, which Set alone wouldn't do.
  MembersChanged();
}

void LayoutElement::MembersChanged() {
  if (Rectangle* rectangle = Rectangle::Of(Object())) rectangle->SizesChanged();
  // One that ignores the layout from now on doesn't concern its parent any more.
  if (SceneObject* parent = Object().Parent()) parent->Tell(&Component::ChildrenChanged);
}

void LayoutElement::Apply(Axis axis, LayoutSizes& sizes) const {
  const bool across = axis == Axis::HORIZONTAL;
  auto take = [](float value, float& size) {
    // A negative value leaves the measured size alone, while zero counts as a size.
    if (value >= 0) size = value;
  };
  take(across ? minWidth_ : minHeight_, sizes.minimum);
  take(across ? preferredWidth_ : preferredHeight_, sizes.preferred);
  take(across ? flexibleWidth_ : flexibleHeight_, sizes.flexible);
  // Comes after the preferred size was replaced, so it limits that too: 300 with a maximum of 200
  // gives 200. The minimum isn't lowered.
  if (const float most = Maximum(axis); most >= 0) sizes.preferred = std::min(sizes.preferred, most);
}

}  // namespace engine
