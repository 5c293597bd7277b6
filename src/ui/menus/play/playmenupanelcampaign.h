// The cities in which a campaign can be played.
#pragma once
#include "ui/menus/play/playmenupanel.h"

namespace corvantis {

class PlayMenuPanelCampaign final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "PlayMenuPanelCampaign";
  static void Describe(engine::Members<PlayMenuPanelCampaign>& members);

 private:
  void Enabled() override { StartRoutine(ListCities()); }
  engine::Routine ListCities();

  engine::Ref<engine::SceneObject> cityRow_;  // the template
};

}  // namespace corvantis
