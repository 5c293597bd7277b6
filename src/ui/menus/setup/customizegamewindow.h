// What the player may change about a free game. The choices last until the next Reset, open or closed.
#pragma once
#include <map>
#include <string>

#include "engine/scene/component.h"

namespace corvantis {

struct MenuChoices;
class SettingRows;

class CustomizeGameWindow final : public engine::Component {
 public:
  static constexpr const char* typeName = "CustomizeGameWindow";
  static void Describe(engine::Members<CustomizeGameWindow>& members);

  void Reset();  // the names stay
  void Show();
  void PreparDataStatic(MenuChoices& choices) const;

 private:
  void AddRows();
  void AddNames();
  void AddStoryRows();

  static inline std::string name_, lastName_;  // until a game takes them
  int monthSelected_ = 1;
  bool forceAreaExpand_ = true, enable911Calls_ = false, answerCalls_ = true;
  std::map<std::string, bool> modulesOn_;  // those that can be switched off, once the window was shown
  engine::Ref<SettingRows> rows_;
};

}  // namespace corvantis
