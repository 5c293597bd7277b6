/*
 * Checks both places before Move touches its list, and finds texts regardless of case.
 */
#include "core/collections/lists.h"

#include "core/collections/queries.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"

namespace corvantis {

// With 3 elements, 0 to 2 pass as either index; a new index of 3 fails, since 2 is the last place.
bool CanMove(size_t size, int oldIndex, int newIndex) {
  const auto inside = [&](int index) { return index >= 0 && index < static_cast<int>(size); };
  if (!inside(newIndex)) {
    engine::Log("New index is out of bounds");
    return false;
  }
  if (!inside(oldIndex)) {
    engine::Log("Old index is out of bounds");
    return false;
  }
  return true;
}

int IndexOfString(const std::vector<std::string>& list, std::string_view text) {
  return AnyIndex(list, [&](const std::string& each) { return engine::EqualIgnoringCase(each, text); });
}

}  // namespace corvantis
