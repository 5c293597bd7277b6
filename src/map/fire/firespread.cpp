// One step of the city fire: each burning cell heats its four neighbours and feeds on its own fuel.
#include <array>
#include <cmath>
#include <numbers>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "map/fire/bigfiregrid.h"

namespace corvantis {
namespace {

constexpr int DISTANCE_TO_EVACUATE = 2;  // cells
// Just below zero, so that a lit cell can be told from one that still waits, and any further heat
// goes straight into its fire.
constexpr double IGNITED = -0.0001;      // as ignition energy

// In the order of the sides; together 1.
std::array<double, 4> SharesOfNeighbours(const FireWeather& weather) {
  // Lies between 0 and 0.5, and opposite sides add up to 0.5 because the arctangent is odd. A wind
  // of 5 towards the east gives 0.375 to the east, 0.125 to the west and 0.25 to each of the
  // others.
  const auto share = [](double wind) { return (1 + 2 * std::atan(0.2 * wind) / std::numbers::pi) / 4; };
  const float angle = weather.windDir * engine::PI / 180;
  const double east = weather.windSpeed * std::sin(angle), north = weather.windSpeed * std::cos(angle);
  return {share(east), share(-east), share(-north), share(north)};
}

}  // namespace

// Cells that catch fire join the list and have their turn in the same step. The more cells burn, the less each passes
// on.
void BigFireGrid::UpdateFire(double gameSeconds, const FireWeather& weather) {
  const BigFireConfig& config = *Config::instance().devConfig.bigFire;
  const std::array<double, 4> shares = SharesOfNeighbours(weather);
  const double rain = engine::Clamp01(curves_.fireDecayOnRain.Evaluate(weather.precipitation));
  // Taken once from the cells burning at the start, so those that catch fire during the step don't
  // change it. With an exponent of 0.5, 100 cells would divide the heat by 10.
  const double slowdown = std::pow(burningTiles_.size(), config.slowdownCap);
  // The limit of 1 keeps a long step from giving away more fire than there is.
  const double passedOn = std::min(rain * gameSeconds * (1 - config.transmissionPerSec) / slowdown, 1.0);
  size_t kept = 0;
  // Goes by index and copies the cell, since TransferEnergy may append to the list and move it.
  for (size_t i = 0; i < burningTiles_.size(); ++i) {
    const Cell cell = burningTiles_[i];
    FireCell& state = cells_(cell.x, cell.y);
    const double fire = state.fire;
    if (fire < config.extinctionThreshold) {
      SetBurning(cell, false);
      continue;
    }
    // Closes the gaps left by extinguished cells and keeps the order. The write position never
    // passes the read position, so no unread cell is overwritten.
    burningTiles_[kept++] = cell;
    // Stands after the extinction test, so that stopped fires can still go out.
    if (fireSpreadingStopped) continue;
    if (fire >= SpreadingFire()) {
      state.fire -= fire * passedOn;
      for (size_t side = 0; side < shares.size(); ++side)
        TransferEnergy(cell + SIDES[side], fire * passedOn * shares[side]);
    }
    // Gets the fire from before the transfer, so heat passed on doesn't slow the burning of fuel.
    BurnFuel(state, fire, gameSeconds);
  }
  burningTiles_.resize(kept);
  // Reported only now, when the list is settled again. CellIgnited, by contrast, fires within the
  // loop.
  for (const Cell cell : std::exchange(threatened_, {})) BuildingThreatened(cell);
  for (const Cell cell : std::exchange(scorched_, {})) StreetScorched(cell);
}

void BigFireGrid::BurnFuel(FireCell& cell, double fireBefore, double gameSeconds) const {
  const BigFireConfig& config = *Config::instance().devConfig.bigFire;
  const double decay = curves_.fireDecayOnFuel.Evaluate(static_cast<float>(cell.fuel));
  // Grows with both fire and fuel: a fire of 100 on 25 units gives a root of 50, before the factor
  // and the time.
  const double emitted = std::sqrt(fireBefore * std::max(cell.fuel, 0.0)) * config.energyEmissionFactor * gameSeconds;
  cell.fuel = std::max(cell.fuel - emitted / config.energyPerFuelUnit, 0.0);
  // The power makes decay independent of the step length: at 0.99 a second, 10 seconds keep about
  // 0.904 of the fire, whether taken at once or in parts.
  cell.fire = emitted + cell.fire * std::pow(decay, gameSeconds);
}

void BigFireGrid::TransferEnergy(Cell cell, double energy) {
  FireCell* state = Find(cell);
  if (!state || !state->hasRoad) return;
  if (state->fuel <= 0) {
    // Heat that has lit a cell leaves its energy below zero, so a street burnt out that way isn't
    // reported as scorched.
    if (state->initEnergy >= 0 && !std::exchange(state->burningSpawned, true)) scorched_.push_back(cell);
    return;
  }
  // Any heat is enough for this, even before the cell burns. Cell (5, 5) alerts (7, 5), (3, 5),
  // (5, 7) and (5, 3), and clearing the flag makes each report happen once.
  for (const Cell side : SIDES) {
    const Cell near{cell.x + side.x * DISTANCE_TO_EVACUATE, cell.y + side.y * DISTANCE_TO_EVACUATE};
    if (FireCell* building = Find(near); building && std::exchange(building->evacSpawnable, false))
      threatened_.push_back(near);
  }
  state->initEnergy -= energy;
  if (state->initEnergy >= 0) return;
  // What exceeds the needed energy becomes fire: 5 units on a cell that needs 3 leave a fire of 2.
  // For a lit cell practically all of it does.
  state->fire -= std::exchange(state->initEnergy, IGNITED);
  SetBurning(cell, true);
}

}  // namespace corvantis
