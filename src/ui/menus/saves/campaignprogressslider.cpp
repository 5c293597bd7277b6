#include "ui/menus/saves/campaignprogressslider.h"

#include <algorithm>
#include <cmath>

#include "core/text/localformat.h"
#include "engine/base/type.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/text.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {

void CampaignProgressSlider::Describe(engine::Members<CampaignProgressSlider>& m) {
  using S = CampaignProgressSlider;
  m.Base<Component>()("progressBar", &S::progressBar_)("progressText", &S::progressText_);
}
REGISTER_TYPE(CampaignProgressSlider);

void CampaignProgressSlider::SetProgress(int dutyNumber) {
  constexpr float DUTIES = 32, LEAST_FILLED = 15;
  const float percent = std::clamp(std::nearbyint((static_cast<float>(dutyNumber) + 1) * 100 / DUTIES), 0.0f, 100.0f);
  progressBar_->SetFilled(std::max(percent, LEAST_FILLED) / 100);
  progressBar_->SetColor(StyleColor(percent < 100 ? "text" : "medical"));
  progressText_->SetText(PercentText(percent));
}

}  // namespace corvantis
