// The player's settings. It edits a copy, which Save stores and puts in force; only the volumes are heard at once.
#pragma once
#include <vector>

#include "config/playerconfig.h"
#include "core/update/scenesingleton.h"

namespace engine {
class DropDown;
}

namespace corvantis {

class SettingRows;

class OptionsPanel final : public SceneSingleton<OptionsPanel> {
 public:
  static constexpr const char* typeName = "OptionsPanel";
  static void Describe(engine::Members<OptionsPanel>& members);

  static void Activate();  // over whatever is shown

 private:
  void InitializeSingleton() override;
  void Destroyed() override;
  void ShowStored();
  void AddAudioRows();
  void AddGraphicsRows();
  void AddGameplayRows();
  void AddControlsRows();
  void TellSharedKeys();
  void GraphicsChanged(const void* setting);
  void Save();
  void Store() const;
  void ResetData();
  void Close();
  engine::Routine LiftVeil();

  OptionsConfig options_;
  DisplayConfig display_;
  int language_ = 0, controlsType_ = 0, resolution_ = 0, scalePercent_ = 100;  // as their lists have them
  engine::Vector2Int windowSize_;                                              // when the options were opened
  std::vector<engine::Vector2Int> resolutions_;
  engine::Ref<engine::DropDown> resolutionList_, orientationList_;
  engine::Ref<SettingRows> audioOptions_, graphicsOptions_, gameplayOptions_, controlsOptions_;
};

}  // namespace corvantis
