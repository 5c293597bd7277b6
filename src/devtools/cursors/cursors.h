// What right clicks on the map can do for a developer.
#pragma once
#include <string>
#include <vector>

#include "devtools/cursors/mapcursor.h"
#include "engine/base/math.h"

namespace corvantis {

class AddIncidentAtCursor final : public MapCursor {
 public:
  AddIncidentAtCursor() : MapCursor("Adding incidents by cursor stopped") {}
  bool OnRightClick(engine::Vector3 ground) override;

  std::string incidentID;
};

// A click chooses a cell, a double click lights it. A finger has no right button: its double tap lights one fire.
class FireBurnCursor final : public MapCursor {
 public:
  FireBurnCursor() : MapCursor("Fire cursors stopped") {}
  bool OnRightClick(engine::Vector3 ground) override;
  bool OnRightDoubleClick() override;
  bool OnLeftClick(engine::Vector3 ground) override;
  bool OnLeftDoubleClick() override;

 private:
  engine::Vector2Int lastIgniteCell_;
};

class CameraSequenceCursor final : public MapCursor {
 public:
  CameraSequenceCursor() : MapCursor("Camera sequence cursor stopped") {}
  bool OnRightClick(engine::Vector3 ground) override;
  // After the last point the camera is let go, and the sequence begins again.
  void FlyToNextPoint(float speed);

 private:
  std::vector<engine::Vector3> points_;
  size_t currentPoint_ = 0;
};

class GeometryAdder final : public MapCursor {
 public:
  GeometryAdder() : MapCursor("GeometryAdder cursors stopped") {}
  bool OnRightClick(engine::Vector3 ground) override;

 private:
  int counter_ = 1;
};

}  // namespace corvantis
