// Shows how far a unit is with setting up a station, until the station's own mark takes its place.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Ring;
class Text;
}  // namespace engine

namespace corvantis {

class POIDeployed;

class DeployingMark final : public engine::Component {
 public:
  static constexpr const char* typeName = "DeployingMark";
  static void Describe(engine::Members<DeployingMark>& members);

  engine::Ref<POIDeployed> station;

 private:
  void Update() override;

  engine::Ref<engine::Ring> ring_;
  engine::Ref<engine::Text> percent_;
};

}  // namespace corvantis
