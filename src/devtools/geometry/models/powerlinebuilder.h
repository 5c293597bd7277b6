#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

class CityData;

namespace PowerLineBuilder {

// A tower on each point of each place of the type "powerline".
void BuildPowerTowers(const CityData& cityData, engine::SceneObject& parent);

}  // namespace PowerLineBuilder
}  // namespace corvantis
