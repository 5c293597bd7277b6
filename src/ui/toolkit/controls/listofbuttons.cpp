#include "ui/toolkit/controls/listofbuttons.h"

#include "core/audio/buttonassignment.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/button.h"
#include "ui/toolkit/controls/uitoggler.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

void ListOfButtons::Describe(engine::Members<ListOfButtons>& m) {
  m.Base<Component>()("optionTemplate", &ListOfButtons::optionTemplate_);
  m("separatorTemplate", &ListOfButtons::separatorTemplate_).NotSaved("opener", &ListOfButtons::opener_);
}
REGISTER_TYPE(ListOfButtons);

engine::Button& ListOfButtons::Add(std::string keyOrText, std::function<void()> action) {
  engine::SceneObject& option = Append(*optionTemplate_, "option");
  SetText(option, "title", std::move(keyOrText));
  auto& button = *option.Get<engine::Button>();
  ButtonAssignment::Assign(button, [this, action = std::move(action)] {
    if (opener_)
      opener_->SetState(false);
    else
      Object().SetActive(false);
    action();
  });
  return button;
}

void ListOfButtons::AddSeparator() { Append(*separatorTemplate_, "separator"); }

engine::SceneObject& ListOfButtons::Append(const engine::SceneObject& original, std::string name) {
  engine::SceneObject& copy = engine::World::Current().Copy(original, &Object());
  copy.name = std::move(name);
  copy.SetActive(true);
  return copy;
}

}  // namespace corvantis
