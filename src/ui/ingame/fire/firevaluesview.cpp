#include "ui/ingame/fire/firevaluesview.h"

#include "config/config.h"
#include "config/simulationconfig.h"
#include "engine/base/clock.h"
#include "engine/text/format.h"
#include "simulation/fire/cityfire.h"
#include "ui/ingame/input/gamekeys.h"
#include "ui/ingame/map/mapcellgrid.h"

namespace corvantis {
namespace {

constexpr float VALUES_ALPHA = 0.5f;
constexpr double REFRESH_SECONDS = 0.5;

engine::Color StateColor(const FireCell& cell) {
  if (cell.initEnergy < 0 && cell.fire <= 0) return {0, 0, 0, VALUES_ALPHA};
  if (cell.initEnergy <= 0 && cell.fire > 0)
    return HeatmapColor(static_cast<float>(cell.fire / 200 + 0.5), VALUES_ALPHA);
  if (cell.evacSpawnable) return {1, 1, 0, VALUES_ALPHA};
  if (cell.fireSafe) return {0, 0, 1, VALUES_ALPHA};
  return {0, 1, 0, 0.1f};
}

struct ShownValue {
  double (*of)(const FireCell&);
  double hottest;  // 0: coloured by the cell's state
};
constexpr ShownValue SHOWN_VALUES[] = {
    {[](const FireCell& cell) { return cell.fuel; }, 100},
    {[](const FireCell& cell) { return cell.initEnergy; }, 100},
    {[](const FireCell& cell) { return cell.fire; }, 0},
    {[](const FireCell& cell) { return static_cast<double>(cell.extinguish); }, 5},
};

}  // namespace

engine::Color HeatmapColor(float fraction, float alpha) {
  if (fraction < 0.25f) return {0, 0.5f + 2 * fraction, 0, alpha};
  if (fraction < 0.5f) return {4 * (fraction - 0.25f), 1, 0, alpha};
  if (fraction < 0.75f) return {1, 1 - 4 * (fraction - 0.5f), 0, alpha};
  if (fraction < 1) return {1, 4 * (fraction - 0.75f), 4 * (fraction - 0.75f), alpha};
  return engine::WHITE;
}

void FireValuesView::Show(CityFire& fire, MapCellGrid& cells) {
  fire_ = &fire, cells_ = &cells;
  GameKeys::FireGridPressed.Add(this, [this] {
    state_ = (state_ + 1) % (std::size(SHOWN_VALUES) + 1);
    cells_->Clear();
  });
}

void FireValuesView::Update() {
  if (state_ > 0 && fire_ && engine::TheClock().Time() - refreshedAt_ > REFRESH_SECONDS) Refresh();
}

// A city has too many cells to label them all, so only those at a fire get their number.
void FireValuesView::Refresh() {
  refreshedAt_ = engine::TheClock().Time();
  const BigFireGrid& grid = fire_->Grid();
  const ShownValue& shown = SHOWN_VALUES[state_ - 1];
  const bool hasLabels = Config::instance().devConfig.fireParameters->debugFireValues;
  for (engine::Vector2Int at; at.y < grid.Height(); ++at.y)
    for (at.x = 0; at.x < grid.Width(); ++at.x) {
      const double value = shown.of(grid[at]);
      cells_->Colorize(
          at, shown.hottest ? HeatmapColor(static_cast<float>(value / shown.hottest), 1) : StateColor(grid[at]));
      const bool isAtFire = grid[at].isBurning || grid.GetMaxAdjacentFire(at) > 0;
      cells_->Label(at, hasLabels && isAtFire ? engine::Format("{0:0.00}", value) : "");
    }
}

}  // namespace corvantis
