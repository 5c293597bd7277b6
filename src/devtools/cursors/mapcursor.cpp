#include "devtools/cursors/mapcursor.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/log.h"
#include "ui/ingame/input/mappointer.h"

namespace corvantis {

void MapCursor::Start(const std::string& hint) {
  if (!MapPointer::instance) throw std::runtime_error("a cursor needs the map on the screen");
  if (IsOn()) return;
  MapPointer::instance->clickHandlers.emplace_back(this);
  engine::Log(hint);
}

void MapCursor::Stop() {
  if (MapPointer::instance && std::erase(MapPointer::instance->clickHandlers, this)) engine::Log(stopLine_);
}

bool MapCursor::IsOn() const {
  return MapPointer::instance &&
         std::ranges::count(MapPointer::instance->clickHandlers, this, &engine::Ref<IMapClickHandler>::Get) > 0;
}

}  // namespace corvantis
