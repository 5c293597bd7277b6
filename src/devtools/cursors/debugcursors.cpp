#include "devtools/cursors/debugcursors.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/text/format.h"

namespace corvantis {

void DebugCursors::InitializeSingleton() { engine::Input::Current().KeyLeft.Add(this, &DebugCursors::OnKey); }

void DebugCursors::AddIncidents(const std::string& incidentID) {
  incident_.incidentID = incidentID;
  incident_.Start(engine::Format("Click RMB on map to add '{0}' incident, ESC to stop", incidentID));
}

// Of two keys the slower counts.
void DebugCursors::Update() {
  constexpr std::pair<int, float> SPEEDS[] = {{'v', 0.3f}, {'c', 1}, {'x', 2.5f}, {'z', 5}};
  for (const auto& [key, speed] : SPEEDS)
    if (camera_.HasPoints() && engine::Input::Current().WasKeyPressed(key)) return camera_.FlyToNextPoint(speed);
}

void DebugCursors::OnKey(int key) {
  MapCursor* const cursors[] = {&incident_, &fire_, &camera_, &geometry_};
  if (key != engine::keys::ESCAPE || std::ranges::none_of(cursors, &MapCursor::IsOn)) return;
  engine::Input::Current().ConsumeKey(key);  // or the Esc menu would open
  for (MapCursor* cursor : cursors) cursor->Stop();
}

}  // namespace corvantis
