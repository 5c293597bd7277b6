#pragma once
#include "engine/scene/component.h"

namespace corvantis {

// Shows and hides its object, which holds the traffic overlay, with the map's traffic layer.
class HighwaysParent : public engine::Component {
 public:
  void Created() override;
};

}  // namespace corvantis
