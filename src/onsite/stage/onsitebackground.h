#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class IncidentOnsiteItem;

// A named place on a stage, by its middle and its size.
struct StageArea {
  static constexpr const char* typeName = "StageArea";
  static void Describe(engine::Members<StageArea>& members);

  std::string name;
  float x = 0, z = 0, width = 0, depth = 0;
};

// A picture that stands on the ground, and that scripts may show or hide by its name.
struct StageProp {
  static constexpr const char* typeName = "StageProp";
  static void Describe(engine::Members<StageProp>& members);

  std::string name, picture;
  float x = 0, z = 0;
  float angle = 0;  // degrees, against the clock
  bool shown = true;
  bool shines = false;  // by itself, so that no night darkens it
};

// The kind of place that a stage shows: where items may lie, and the doorways in its walls.
struct OnsiteBackground {
  static constexpr const char* typeName = "OnsiteBackground";
  static void Describe(engine::Members<OnsiteBackground>& members);

  // People walk straight from so far before a doorway to so far behind it, where there is room.
  static constexpr float DOOR_MARGIN = 2;

  std::string id;
  std::string ground;  // its picture
  std::vector<StageArea> spawnAreas;
  std::vector<StageArea> doorWays;  // each in a wall from front to back; from left to right
  std::vector<StageProp> props;
  std::optional<float> roofEdge;  // beyond this z only those are shown who work on the roof

  // Where the item asks to be, or else anywhere in the area that it names, or in any.
  engine::Vector3 GetSpawnCoordinates(const IncidentOnsiteItem& item) const;
  // With both ends.
  std::vector<engine::Vector3> GetPathTo(engine::Vector3 start, engine::Vector3 goal) const;
  // No wall stands between them.
  bool SameArea(engine::Vector3 a, engine::Vector3 b) const;
  // What stands before a house's first door counts too.
  bool IsIndoors(engine::Vector3 place) const {
    return !doorWays.empty() && place.x > doorWays.front().x - DOOR_MARGIN / 2;
  }
};

}  // namespace corvantis
