#pragma once
#include "engine/scene/component.h"

namespace corvantis {

// A red dot at each corner of the object's mesh, and a green line along the normal there.
class ShowNormals final : public engine::Component {
 private:
  void Started() override;
};

}  // namespace corvantis
