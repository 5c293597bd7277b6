// The control room behind the main menu, with a city or the globe on its big screen.
#pragma once
#include "core/update/scenesingleton.h"

namespace engine {
class Image;
}

namespace corvantis {

class DemoUnits;
class EarthCanvas;
class MainMenuRoomCamera;

enum class MenuView { ROOM, GLOBE, NOTHING };

class MenuRoom final : public SceneSingleton<MenuRoom> {
 public:
  static constexpr const char* typeName = "MenuRoom";
  static void Describe(engine::Members<MenuRoom>& members);

  void Show(MenuView view);

 private:
  void Started() override { StartRoutine(ShowCity()); }
  engine::Routine ShowCity();

  engine::Ref<MainMenuRoomCamera> roomCamera_;
  engine::Ref<EarthCanvas> earthCanvas_;
  engine::Ref<DemoUnits> demoUnits_;
  engine::Ref<engine::Image> cityImage_, operatorScreen_;
};

}  // namespace corvantis
