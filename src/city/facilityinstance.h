// What a save keeps of a camera or a drone that the player has placed.
#pragma once
#include <string>
#include <vector>

#include "engine/base/enumerators.h"
#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

class IPosMapper;

enum class FacilitiesObjectType { SPEED_CAMERA, CCTV, DRONE };
ENUMERATORS(FacilitiesObjectType, SPEED_CAMERA, CCTV, DRONE)

class FacilityInstance {
 public:
  static constexpr const char* typeName = "FacilityInstance";
  static void Describe(engine::Members<FacilityInstance>& members);

  FacilityInstance() = default;
  FacilityInstance(FacilitiesObjectType type, engine::Vector3 place, std::string id, const IPosMapper& mapper);
  virtual ~FacilityInstance() = default;

  void AssignToPlace(engine::Vector3 position, const IPosMapper& mapper);

  FacilitiesObjectType facilitiesObjectType = FacilitiesObjectType::SPEED_CAMERA;
  engine::Vector3 assignedPlace;
  engine::Vector2 worldCoordinates;  // Mercator metres, which stay true when the map grows
  std::string Id;                    // shared with its object on the map
};

class DroneInstance final : public FacilityInstance {
 public:
  static constexpr const char* typeName = "DroneInstance";
  static void Describe(engine::Members<DroneInstance>& members);

  DroneInstance() = default;
  DroneInstance(engine::Vector3 place, std::string id, const IPosMapper& mapper);

  std::vector<engine::Vector2> points;  // of its patrol, in Mercator metres
};

}  // namespace corvantis
