#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"

namespace corvantis {
namespace {

// Keeps the field of view of the camera on its object at that of another.
class MatchZoom final : public engine::Component {
 public:
  static constexpr const char* typeName = "MatchZoom";
  static void Describe(engine::Members<MatchZoom>& m) {
    m.Base<Component>()("cameraToMatchZoom", &MatchZoom::cameraToMatchZoom_);
  }

 private:
  void LateUpdate() override {
    Object().Get<engine::CameraView>()->Lens().fieldOfView = cameraToMatchZoom_->Lens().fieldOfView;
  }

  engine::Ref<engine::CameraView> cameraToMatchZoom_;
};
REGISTER_TYPE(MatchZoom);

}  // namespace
}  // namespace corvantis
