// What lies behind the main menu: the control room, and the shade that keeps the menu readable before it.
#pragma once
#include "core/update/scenesingleton.h"

namespace engine {
class CanvasGroup;
}

namespace corvantis {

enum class MenuView;

class MenuBackdrop final : public SceneSingleton<MenuBackdrop> {
 public:
  static constexpr const char* typeName = "MenuBackdrop";
  static void Describe(engine::Members<MenuBackdrop>& members);

  void Show(MenuView view);

 private:
  void InitializeSingleton() override;

  engine::Ref<engine::CanvasGroup> shade_;
};

}  // namespace corvantis
