#include "engine/ui/controls/optionlist.h"

#include "engine/base/type.h"
#include "engine/scene/world.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr float DISTANCE = 4;       // from the drop-down
constexpr float MOST_HEIGHT = 400;  // longer lists scroll

}  // namespace

void OptionList::Describe(Members<OptionList>& m) {
  m.Base<Component>()("panel", &OptionList::panel_)("view", &OptionList::view_)("option", &OptionList::option_);
}
REGISTER_TYPE(OptionList);

void OptionList::Created() { before_ = Input::Current().Focused(); }  // until Modal takes the keyboard

void OptionList::Open(const Rectangle& at, const std::vector<std::string>& keysOrTexts, int chosen) {
  Fill(keysOrTexts);
  Place(at);
  Mark(chosen);
  Input::Current().Focus(this);
  auto& group = panel_->Object().Add<CanvasGroup>();
  group.SetAlpha(0);
  StartRoutine(Animate("dropDown", [&group](float part) { group.SetAlpha(part); }));
}

void OptionList::Fill(const std::vector<std::string>& keysOrTexts) {
  for (size_t i = 0; i < keysOrTexts.size(); ++i) {
    SceneObject& row = World::Current().Copy(option_->Object(), option_->Object().Parent());
    row.Find("label")->Get<Text>()->SetKey(keysOrTexts[i]);
    row.SetActive(true);
    options_.push_back(row.Get<Toggle>());
    options_.back()->Clicked.Add(this, [this, i] { Choose(static_cast<int>(i)); });
  }
}

void OptionList::Place(const Rectangle& at) {
  const Rectangle& whole = *Rectangle::Of(Object());
  const Rect screen = at.OnScreen();
  const Rect place = Rect::FromCorners(whole.FromCorner(screen.Min()), whole.FromCorner(screen.Max()));
  // Rows are as wide as the widest text needs, at least as the drop-down.
  Rectangle& content = *view_->Content();
  content.LayOut();
  const float width = std::min(std::max(place.width, content.Measure(Axis::HORIZONTAL).preferred), whole.Width());
  panel_->SetSize({width, MOST_HEIGHT});
  content.LayOut();
  const float around = panel_->Height() - Rectangle::Of(view_->Object())->Height();
  const float below = place.y - DISTANCE, above = whole.Height() - place.Top() - DISTANCE;
  const float wanted = std::min(content.Height() + around, MOST_HEIGHT);
  const bool opensBelow = below >= wanted || below >= above;
  const float height = std::min(wanted, opensBelow ? below : above);
  panel_->SetSize({width, height});
  const float x = std::clamp(place.x, 0.0f, whole.Width() - width);
  const float y = opensBelow ? place.y - DISTANCE - height : place.Top() + DISTANCE;
  panel_->SetPosition(panel_->Position() + Vector2{x, y} - panel_->InParent().Min());
}

void OptionList::Mark(int option) {
  if (option < 0 || option >= static_cast<int>(options_.size())) return;
  options_[marked_]->SetOn(false);
  marked_ = option;
  options_[marked_]->SetOn(true);
  view_->Show(*Rectangle::Of(options_[marked_]->Object()));
}

void OptionList::Choose(int option) {
  Chosen(option);
  Close();
}

void OptionList::Close() {
  if (Input::Current().Focused() == this)
    Input::Current().Focus(before_);
  else
    Object().Destroy();
}

void OptionList::KeyboardLost() { Object().Destroy(); }

void OptionList::PointerPressed(const PointerEvent& event) {
  if (event.hit.Get() == &Object()) Close();
}

void OptionList::KeyTyped(int key) {
  switch (key) {
    case keys::UP:
      return Mark(marked_ - 1);
    case keys::DOWN:
      return Mark(marked_ + 1);
    case keys::HOME:
      return Mark(0);
    case keys::END:
      return Mark(static_cast<int>(options_.size()) - 1);
    case keys::RETURN:
    case keys::KEYPAD_ENTER:
    case keys::SPACE:
      return Choose(marked_);
    case keys::ESCAPE:
    case keys::TAB:
      return Close();
    default:
      return;
  }
}

}  // namespace engine
