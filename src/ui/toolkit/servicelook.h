// How the interface tells the services apart.
#pragma once
#include "catalogue/objecttype.h"
#include "engine/base/math.h"

namespace engine {
class Shape;
}

namespace corvantis {

// Behind pictures and portraits. What is no service gets a plain one.
engine::Color ServiceTint(ObjectType service);
// Gives it the service's form and colour.
void ShowService(engine::Shape& shape, ObjectType service);

}  // namespace corvantis
