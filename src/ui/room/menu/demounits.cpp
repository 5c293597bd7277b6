#include "ui/room/menu/demounits.h"

#include "calendar/timecontroller.h"
#include "core/math/vectors.h"
#include "engine/graphics/drawlist.h"
#include "engine/ui/rectangle.h"
#include "flow/states/gamestatemanager.h"
#include "map/paths/pathfinder.h"
#include "map/roads/roadgraph.h"
#include "ui/room/menu/demounit.h"
#include "ui/room/props/decorationchance.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/movement/movetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr size_t DEMO_UNIT_COUNT = 15;
constexpr const char* DEMO_UNIT_IDS[] = {"ve_polbike",  "ve_firetruck", "ve_medcar",    "ve_polcar", "ve_ladder",
                                         "ve_medtrans", "ve_polvan",    "ve_techtruck", "ve_medvan"};
constexpr float PICTURE_MARGIN = 0.3f;  // in which no unit drives

std::vector<engine::Vector3> JunctionsWithin(RoadGraph& roads, const engine::Rect& area) {
  std::vector<engine::Vector3> junctions;
  for (const NavNode& node : roads.GetNavNodes())
    if (area.Contains(ToVector2WithoutY(node.position))) junctions.push_back(node.position);
  return junctions;
}

}  // namespace

void DemoUnits::Describe(engine::Members<DemoUnits>& m) {
  m.Base<Graphic>()("demoUnit", &DemoUnits::demoUnit_)("lineWidth", &DemoUnits::lineWidth_);
}
REGISTER_TYPE(DemoUnits);

DemoUnits::DemoUnits() = default;
DemoUnits::~DemoUnits() = default;

void DemoUnits::SetUp(const std::shared_ptr<RoadGraph>& roads, const engine::Rect& area) {
  const std::vector<engine::Vector3> junctions = JunctionsWithin(*roads, area.Grown(-PICTURE_MARGIN));
  if (junctions.empty()) return;
  area_ = area;
  finder_ = std::make_unique<PathFinder>();
  finder_->graphs.push_back(roads);
  for (engine::SceneObject* sign : Repeat(*demoUnit_, DEMO_UNIT_COUNT)) {
    DemoUnit& unit = *units_.emplace_back(sign->Get<DemoUnit>());
    unit.SetVehicle(AnyDecoration(DEMO_UNIT_IDS));
    unit.Patrol(AnyDecoration(junctions), junctions);
  }
  TimeController::SetTimeSpeed1();
  GameStateManager::instance->onStateChange.Add(this, [this](GameState&) { Stop(); });
}

// The game that begins must not find the menu's roads.
void DemoUnits::Stop() {
  for (DemoUnit* unit : units_) unit->Stop();
  finder_.reset();
}

void DemoUnits::Update() {
  if (!finder_) return;
  finder_->Update();
  for (const DemoUnit* unit : units_)
    engine::Rectangle::Of(unit->Object())->SetPosition(OnPicture(unit->Executer().Position()));
  Redraw();
}

engine::Vector2 DemoUnits::OnPicture(engine::Vector3 position) const {
  return (ToVector2WithoutY(position) - area_.Center()) * engine::Rectangle::Of(Object())->Width() / area_.width;
}

void DemoUnits::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  for (const DemoUnit* unit : units_) {
    const MoveTask* move = unit->Executer().move;
    if (!move) continue;
    engine::Vector2 from = place.rect.Center() + OnPicture(unit->Executer().Position());
    for (const engine::Vector3 point : move->RouteAhead()) {
      const engine::Vector2 to = place.rect.Center() + OnPicture(point);
      list.Line(std::exchange(from, to), to, lineWidth_, place.Tint(unit->ServiceColor()));
    }
  }
}

}  // namespace corvantis
