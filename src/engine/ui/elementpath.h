// How scripts and tests name what is on the screen:
//   "startButton"            an element of this name
//   "unitList/row#2/send"    below one another; the second of several
//   "cityList/~Oswego"       a text that contains this
#pragma once
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

class SceneObject;

// Those that are active and not faded out, the front canvas first.
std::vector<SceneObject*> FindElements(std::string_view path);

// Where the pointer reaches one of them, after scrolling it into view. Throws std::runtime_error, saying why, where
// none is shown, or all are covered or off the screen.
Vector2 PlaceToPress(std::string_view path);
bool CanPress(std::string_view path);

// The texts that are shown in part only, a line each, with the names of what they stand in.
std::string CutTexts();

}  // namespace engine
