/*
 * Follows a path of names down the canvases to elements, and from there finds a place to press or
 * lists cut texts. Search takes the path step by step, each step looking in what the one before
 * found. FindElements searches once more after raising ElementsMissed, so that subscribers can add
 * what is missing. Reach lays out the canvases and picks the first match the pointer gets to, for
 * PlaceToPress and CanPress.
 */
#include "engine/ui/elementpath.h"

#include <charconv>
#include <stdexcept>
#include <string>

#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"

namespace engine {
namespace {

using Elements = std::vector<SceneObject*>;

bool IsCalled(const SceneObject& object, std::string_view name) {
  if (!name.starts_with('~')) return object.name == name;
  const Text* text = object.Get<Text>();
  return text && text->GetText().find(name.substr(1)) != std::string::npos;
}

// Parents come before their children, and # counts in this order. A hidden or wholly faded object
// takes all below it out of the search. The starting object is tested too, so two steps can match
// the same element.
void CollectCalled(SceneObject& object, std::string_view name, Elements& found) {
  const CanvasGroup* group = object.Get<CanvasGroup>();
  if (!object.IsActive() || (group && group->Alpha() == 0)) return;
  if (IsCalled(object, name)) found.push_back(&object);
  for (const auto& child : object.Children()) CollectCalled(*child, name, found);
}

Elements FindStep(const Elements& above, std::string_view step) {
  const size_t mark = step.rfind('#');
  size_t number = 0;
  // Without digits after the mark number stays 0, and the whole step is the name. For row#2 the
  // name is row, and the second match over all of above is kept.
  if (mark != step.npos) std::from_chars(step.data() + mark + 1, step.data() + step.size(), number);
  Elements found;
  for (SceneObject* object : above) CollectCalled(*object, number ? step.substr(0, mark) : step, found);
  if (number == 0) return found;
  return number <= found.size() ? Elements{found[number - 1]} : Elements{};
}

Elements Search(std::string_view path) {
  Elements found;
  for (Canvas* canvas : Canvas::All()) found.insert(found.begin(), &canvas->Object());
  while (!path.empty()) {
    const size_t slash = std::min(path.find('/'), path.size());
    found = FindStep(found, path.substr(0, slash));
    // The last step has no slash behind it, so slash + 1 would lie past the end.
    path.remove_prefix(std::min(slash + 1, path.size()));
  }
  return found;
}

Vector2 MiddleOf(const SceneObject& element) { return Rectangle::Of(element)->OnScreen().Center(); }

// Empty where nothing is.
std::string WhatIsInTheWay(const SceneObject& element) {
  const Vector2 place = MiddleOf(element);
  const Vector2Int screen = Screen::Current().size;
  if (!Rect{0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)}.Contains(place))
    return "is off the screen";
  std::vector<PointerHit> hits;
  Canvas::Surface().FindHits(place, hits);
  const bool isControl = element.Get<Control>();
  // Where nothing catches the pointer, only a control counts as obstructed.
  if (hits.empty()) return isControl ? "doesn't catch the pointer" : "";
  const SceneObject& front = *hits.front().object;
  // A text lets the pointer through to the button that holds it.
  if (front.IsPartOf(element) || (!isControl && element.IsPartOf(front))) return {};
  return "is covered by " + front.name;
}

// Null, with the reason, where none can be reached.
const SceneObject* Reach(std::string_view path, std::string& obstacle) {
  Canvas::LayOutAll();
  obstacle = "is not shown";
  for (const SceneObject* element : FindElements(path)) {
    if (!Rectangle::Of(*element)) continue;
    obstacle = WhatIsInTheWay(*element);
    // Scrolling moves the element, so what is in its way is looked up again.
    if (auto* view = obstacle.empty() ? nullptr : element->GetInParents<ScrollView>()) {
      view->Show(*Rectangle::Of(*element));
      obstacle = WhatIsInTheWay(*element);
    }
    if (obstacle.empty()) return element;
  }
  return nullptr;
}

}  // namespace

Event<>& ElementsMissed() {
  static Event<> missed;
  return missed;
}

Elements FindElements(std::string_view path) {
  Elements found = Search(path);
  if (!found.empty() || !ElementsMissed().HasSubscribers()) return found;
  ElementsMissed()();
  return Search(path);
}

Vector2 PlaceToPress(std::string_view path) {
  std::string obstacle;
  const SceneObject* element = Reach(path, obstacle);
  if (!element) throw std::runtime_error(std::string(path) + " " + obstacle);
  // Reach may have scrolled, so the middle is taken only now.
  return MiddleOf(*element);
}

// Search goes first because FindElements would raise ElementsMissed for a path without matches.
// Like PlaceToPress, this may scroll.
bool CanPress(std::string_view path) {
  std::string obstacle;
  return !Search(path).empty() && Reach(path, obstacle);  // what comes bit by bit will be there soon
}

std::string CutTexts() {
  Canvas::LayOutAll();
  std::string list;
  // The empty text after ~ is contained in every text, so each element found has a Text.
  for (const SceneObject* element : FindElements("~")) {
    const Text& text = *element->Get<Text>();
    if (!text.Layout().IsCut()) continue;
    std::string path = element->name;
    for (const SceneObject* around = element->Parent(); around; around = around->Parent())
      if (!around->name.empty()) path.insert(0, around->name + "/");
    list += "\ncut off: " + path + ": " + text.GetText();
  }
  return list;
}

}  // namespace engine
