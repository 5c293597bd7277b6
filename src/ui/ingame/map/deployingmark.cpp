#include "ui/ingame/map/deployingmark.h"

#include <algorithm>

#include "core/text/localformat.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/ring.h"
#include "engine/ui/graphics/text.h"
#include "units/command/poideployed.h"

namespace corvantis {

void DeployingMark::Describe(engine::Members<DeployingMark>& m) {
  m.Base<Component>()("ring", &DeployingMark::ring_)("percent", &DeployingMark::percent_);
}
REGISTER_TYPE(DeployingMark);

void DeployingMark::Update() {
  if (!station || station->IsReady()) return Object().Destroy();
  ring_->SetFilled(station->Progress());
  percent_->SetText(PercentText(std::min(99.0f, station->Progress() * 100)));
}

}  // namespace corvantis
