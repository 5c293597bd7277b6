#include "ui/menus/saves/campaignprogressslider.h"

#include <algorithm>

#include "core/text/localformat.h"
#include "engine/base/type.h"
#include "engine/text/format.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/text.h"
#include "story/campaign.h"

namespace corvantis {

void CampaignProgressSlider::Describe(engine::Members<CampaignProgressSlider>& m) {
  using S = CampaignProgressSlider;
  m.Base<Component>()("progressBar", &S::progressBar_)("progressText", &S::progressText_);
}
REGISTER_TYPE(CampaignProgressSlider);

void CampaignProgressSlider::SetProgress(int dutyNumber) {
  constexpr float DUTIES = LAST_CAMPAIGN_DUTY + 1;
  const float share = std::clamp((static_cast<float>(dutyNumber) + 1) / DUTIES, 0.0f, 1.0f);
  progressBar_->SetFilled(share);
  progressText_->SetText(PercentText(share * 100));
}

}  // namespace corvantis
