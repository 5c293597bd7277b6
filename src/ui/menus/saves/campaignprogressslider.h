// How far a campaign has come, as a bar and in per cent.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Bar;
class Text;
}  // namespace engine

namespace corvantis {

class CampaignProgressSlider final : public engine::Component {
 public:
  static constexpr const char* typeName = "CampaignProgressSlider";
  static void Describe(engine::Members<CampaignProgressSlider>& members);

  void SetProgress(int dutyNumber);

 private:
  engine::Ref<engine::Bar> progressBar_;
  engine::Ref<engine::Text> progressText_;
};

}  // namespace corvantis
