#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Bar;
class Image;
}  // namespace engine

namespace corvantis {

class SquadObject;
class StagePictures;
struct StageSpace;

// A squad's vehicle on the stage, and a tag that shows who sits in it and how much water it has left.
class OnsiteCar final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsiteCar";
  static void Describe(engine::Members<OnsiteCar>& members);

  void Show(SquadObject& vehicle, const StageSpace& space, StagePictures& pictures, engine::Color light);

 private:
  void PlaceTag(const StageSpace& space) const;
  void SetTeamMembersSeats() const;
  void UpdateTransportSeats() const;
  void UpdateWater() const;

  engine::Ref<engine::Image> body_, lamps_;
  engine::Ref<engine::SceneObject> tag_, seatTemplate_, passengerTemplate_;
  engine::Ref<engine::Bar> water_;
  engine::Ref<SquadObject> shown_;
};

}  // namespace corvantis
