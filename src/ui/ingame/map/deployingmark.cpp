#include "ui/ingame/map/deployingmark.h"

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
  percent_->SetText(std::to_string(std::min(99, static_cast<int>(engine::Round(station->Progress() * 100)))) + "%");
}

}  // namespace corvantis
