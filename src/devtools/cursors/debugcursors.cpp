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

// The keys that are used here are kept from the game.
void DebugCursors::OnKey(int key) {
  constexpr std::pair<int, float> SPEEDS[] = {{'z', 5}, {'x', 2.5f}, {'c', 1}, {'v', 0.3f}};
  engine::Input& input = engine::Input::Current();
  for (const auto& [speedKey, speed] : SPEEDS)
    if (key == speedKey && camera_.IsOn() && input.ConsumeKey(key)) flight_ = std::min(flight_.value_or(speed), speed);
  MapCursor* const cursors[] = {&incident_, &fire_, &camera_, &geometry_};
  if (key == engine::keys::ESCAPE && std::ranges::any_of(cursors, &MapCursor::IsOn) && input.ConsumeKey(key))
    for (MapCursor* cursor : cursors) cursor->Stop();
}

void DebugCursors::Update() {
  if (const auto speed = std::exchange(flight_, {})) camera_.FlyToNextPoint(*speed);
}

}  // namespace corvantis
