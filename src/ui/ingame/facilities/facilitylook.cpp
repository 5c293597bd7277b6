#include "ui/ingame/facilities/facilitylook.h"

#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "facilities/facilitylabeltemplate.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {

void ShowFacilityIcon(engine::SceneObject& object, const FacilityLabelTemplate& kind) {
  auto& icon = Part<engine::Icon>(object, "icon");
  icon.SetName(kind.icon);
  icon.SetColor(StyleColor(kind.color));
}

void FitFacilityRange(engine::SceneObject& mark, const FacilityLabelTemplate& kind) {
  const MapPin& pin = *mark.Get<MapPin>();
  const float width = 2 * Distance(pin.OnCanvas(), pin.OnCanvas(pin.place + engine::Vector3{kind.range, 0, 0}));
  engine::Rectangle& disc = engine::Rectangle::For(Part(mark, "highlight"));
  if (disc.SizeDelta().x != width) disc.SetSizeDelta({width, width});
}

}  // namespace corvantis
