/*
 * Picks the colour in Started from the object's x and z alone, so the same place gives the same
 * colour again.
 */
#include "engine/space/colorbyplace.h"

#include <cmath>

#include "engine/scene/sceneobject.h"
#include "engine/view/view.h"

namespace engine {

void ColorByPlace::Describe(Members<ColorByPlace>& m) { m.Base<Component>()("colors", &ColorByPlace::colors); }
REGISTER_TYPE(ColorByPlace);

void ColorByPlace::Started() {
  const Vector3 place = Object().Position();
  // At x 2 and z 1 this is 5.9, cut to 5; of three colours that takes the last.
  const auto number = static_cast<size_t>(std::abs(place.x * 2.7f + place.z * 0.5f));
  if (!colors.empty()) Object().Get<View>()->color = colors[number % colors.size()];
}

}  // namespace engine
