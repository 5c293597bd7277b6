#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Bar;
}

namespace corvantis {

class OnsiteItemObject;

// Says what an item is and how far the work on it has come, from the side where it hides least.
class OnsiteLabel final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsiteLabel";
  static void Describe(engine::Members<OnsiteLabel>& members);

  void Show(const OnsiteItemObject& item);
  bool HasBar() const { return hasBar_; }
  // Beside the item's token and within the view; adds what it covers. Without a bar it gives way where all is taken.
  void Place(const engine::Rect& token, const engine::Rect& view, std::vector<engine::Rect>& taken);

 private:
  engine::Ref<engine::Bar> bar_;
  size_t side_ = 0;
  bool hasBar_ = false, isSeen_ = true;
};

}  // namespace corvantis
