// The selected drone: its patrol is drawn with a handle at each point, and right clicks or double taps on the map are
// its orders. Selecting anything else lets it go.
#pragma once
#include <memory>
#include <optional>

#include "core/update/scenesingleton.h"
#include "ui/ingame/units/pathline.h"

namespace corvantis {

class Drone;

class DronePath final : public SceneSingleton<DronePath> {
 public:
  static constexpr const char* typeName = "DronePath";
  static void Describe(engine::Members<DronePath>& members);

  // Null too once it is sold.
  Drone* Selected() const { return drone_; }
  void Select(Drone& drone);
  void UnselectDrone() { drone_ = nullptr; }

 private:
  class Clicks;

  void InitializeSingleton() override;
  void Update() override;
  void DrawLines(const Drone& drone);

  engine::Ref<Drone> drone_;
  engine::Ref<engine::SceneObject> lineEndingTemplate_;
  engine::Ref<engine::SceneObject> lines_;
  std::optional<PathLine> path_, closingLine_;
  std::shared_ptr<Clicks> clicks_;
};

}  // namespace corvantis
