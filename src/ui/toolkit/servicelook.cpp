#include "ui/toolkit/servicelook.h"

#include "catalogue/assets/unitlook.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/layout/layouts.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

bool IsService(ObjectType type) { return type >= ObjectType::POLICE && type <= ObjectType::ARMY; }

}  // namespace

engine::Color ServiceTint(ObjectType service) {
  return StyleColor(IsService(service) ? std::string(GetServiceColor(service)) + "Tint" : "control");
}

void ShowService(engine::Shape& shape, ObjectType service) {
  using enum engine::ShapeKind;
  shape.SetKind(service == ObjectType::FIRE ? HEXAGON : service == ObjectType::MEDICAL ? CIRCLE : SHIELD);
  shape.SetColor(StyleColor(IsService(service) ? GetServiceColor(service) : "secondText"));
}

}  // namespace corvantis
