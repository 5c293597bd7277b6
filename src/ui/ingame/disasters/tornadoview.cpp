// A tornado on the map: clouds that turn around its scene as far as it does damage, and the track that it has left.
#include "calendar/timecontroller.h"
#include "engine/base/clock.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "map/layers.h"
#include "scenarios/dutystory.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr const char* FUNNEL_SHADER = R"(
  uniform float seconds;
  vec4 Surface() {
    vec2 p = (uv - 0.5) * 2.0;
    float r = length(p);
    float turn = atan(p.y, p.x) + 2.6 * log(r + 0.04);
    float arms = 0.5 + 0.5 * sin(3.0 * (turn - seconds * 0.9));
    float wisps = 0.5 + 0.25 * sin(11.0 * (turn - seconds * 1.2) + r * 9.0) + 0.25 * sin(23.0 * (turn - seconds * 0.7));
    float cloud = (0.2 + 0.8 * arms * (0.45 + 0.55 * wisps)) * (1.0 - smoothstep(0.15, 1.0, r));
    float wall = 1.0 - smoothstep(0.0, 0.14, abs(r - 0.15));
    float eye = smoothstep(0.03, 0.11, r);
    return vec4(mix(color.rgb, vec3(1.0), 0.7 * wall), color.a * min(cloud + 0.35 * wall, 1.0) * eye);
  })";

std::shared_ptr<engine::Mesh> FunnelSquare() {
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->positions = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}};
  mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  mesh->indices = {0, 1, 2, 0, 2, 3};
  mesh->Changed();
  return mesh;
}

}  // namespace

class TornadoView final : public engine::Component {
 public:
  static constexpr const char* typeName = "TornadoView";
  static void Describe(engine::Members<TornadoView>& m) { m.Base<Component>(); }

 private:
  void LateUpdate() override {
    if (!GameManager::instance) return;
    const DisasterState& state = GameManager::instance->story->disasters;
    if (!state.tornado) return;
    if (!funnel_) Attach(*state.tornado, state.tornadoReach);
    if (!TimeController::Paused()) seconds_ += engine::TheClock().FrameTime();
    funnel_->material->values.Set("seconds", seconds_);
    track_->lines->Clear();
    track_->lines->Add(std::array{start_ - state.tornado->Position(), engine::Vector3()}, {2 * state.tornadoReach, 4});
  }

  // Both hang on the scene, and go with it.
  void Attach(Scene& tornado, float reach) {
    engine::World& world = engine::World::Current();
    engine::DefineShader({.name = "funnel", .code = FUNNEL_SHADER});
    start_ = tornado.Position();
    funnel_ = &world.Create("funnel", &tornado.Object()).Add<engine::MeshView>();
    funnel_->Object().SetLocalScale({reach, 1, reach});
    funnel_->mesh = FunnelSquare();
    funnel_->material = std::make_shared<engine::Material>(engine::Material{.shader = "funnel", .depthTest = false});
    funnel_->color = StyleColor("funnel");
    track_ = &world.Create("track", &tornado.Object()).Add<engine::LineView>();
    track_->lines = std::make_shared<engine::LineMesh>();
    track_->color = StyleColor("funnelTrack");
    funnel_->sortingLayer = track_->sortingLayer = GRIDS_SORTING_LAYER;
    track_->order = 2, funnel_->order = 3;
  }

  engine::Ref<engine::MeshView> funnel_;
  engine::Ref<engine::LineView> track_;
  engine::Vector3 start_;
  float seconds_ = 0;
};
REGISTER_TYPE(TornadoView);

}  // namespace corvantis
