// A menu of actions that a button opens; choosing one closes it.
//   <Toggle name="more" style="iconButton" UiToggler.target="menu" closesOnPressOutside="true">…</Toggle>
//   <include layout="ListOfButtons" name="menu" opener="more" right="0" top="44"/>
#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace corvantis {

class UiToggler;

class ListOfButtons final : public engine::Component {
 public:
  static constexpr const char* typeName = "ListOfButtons";
  static void Describe(engine::Members<ListOfButtons>& members);

  engine::Button& Add(std::string keyOrText, std::function<void()> action);
  void AddSeparator();

 private:
  engine::SceneObject& Append(const engine::SceneObject& original, std::string name);

  engine::Ref<engine::SceneObject> optionTemplate_, separatorTemplate_;
  engine::Ref<UiToggler> opener_;
};

}  // namespace corvantis
