// Ready-made things that stand on the map. Each is a layout of solids.
#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

namespace engine {
class SceneObject;
}

namespace corvantis::Models {

inline constexpr std::string_view BRIDGE = "ModelBridge", CRANE = "ModelCrane", POWER_TOWER = "ModelPowerTower",
                                  ROOF_DOME = "ModelRoofDome", TRAIN_CAR = "ModelTrainCar";

// At a place of the world. Null, and an error in the log, where there is no such layout.
engine::SceneObject* Place(std::string_view layout, engine::Vector3 position, engine::SceneObject& parent);
// A building that was modelled by hand, in the layout "ModelBuilding<name>". It is called after that and its number.
void InstantiateModel(const std::string& modelName, int number, engine::Vector3 position, engine::SceneObject& parent);

}  // namespace corvantis::Models
