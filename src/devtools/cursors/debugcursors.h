#pragma once
#include "devtools/cursors/cursors.h"
#include "devtools/ondemand.h"

namespace corvantis {

// Switches the cursors on, and hears their keys. Escape ends all of them.
class DebugCursors final : public OnDemand<DebugCursors> {
 public:
  void AddIncidents(const std::string& incidentID);
  void LightFires() { fire_.Start("Fire burn cursor - RMB to start, double click for extra fire, ESC to stop"); }
  void FlyCamera() { camera_.Start("Camera sequence cursor - RMB to set point, Z/X/C/V to move through sequence"); }
  void AddGeometry() { geometry_.Start("Click RMB on map to leave a mark, ESC to stop"); }

 private:
  void InitializeSingleton() override;
  void OnKey(int key);
  void Update() override;

  AddIncidentAtCursor incident_;
  FireBurnCursor fire_;
  CameraSequenceCursor camera_;
  GeometryAdder geometry_;
  std::optional<float> flight_;  // its speed; of several keys in a frame the slowest counts
};

}  // namespace corvantis
