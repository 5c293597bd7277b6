// Where an element sits in its parent, as layout files say it.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/layout/layoutvalue.h"

namespace engine {

class Rectangle;
class SceneObject;

struct LayoutPlace {
  // Along one axis; `near` is the left or the top.
  struct Side {
    std::optional<LayoutLength> near, far, size;
  };
  Side across, down;
  bool hasPivot = false;  // given by the file; otherwise the element grows away from the edge it hangs on

  // What the attribute sets; null for others.
  std::optional<LayoutLength>* Find(std::string_view attribute);
  // Returns what is wrong, if anything.
  std::string Apply(SceneObject& object) const;
};

}  // namespace engine
