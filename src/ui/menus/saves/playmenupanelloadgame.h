// The saved games, newest first: to load one, in the main menu and in a game, or to save the running one.
#pragma once
#include <string>

#include "ui/menus/play/playmenupanel.h"

namespace corvantis {

struct SaveData;

class PlayMenuPanelLoadGame final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "PlayMenuPanelLoadGame";
  static void Describe(engine::Members<PlayMenuPanelLoadGame>& members);

  engine::Event<> Saved;

 private:
  void Created() override;
  void Enabled() override { LoadFiles(); }
  void LoadFiles();
  void ChooseThisSave(const SaveData& save);
  void Load(const SaveData& save);
  void CreateDeleteSavePopUp(const SaveData& save);
  void Save(const std::string& name);
  void SaveEnded(bool saved);

  bool isSaveNotLoad_ = false;
  engine::Ref<engine::Button> makeNewSave_;
  engine::Ref<engine::SceneObject> savedGameTag_;  // the template
  engine::Ref<engine::SceneObject> showThatWeSaving_, noSaves_;
};

}  // namespace corvantis
