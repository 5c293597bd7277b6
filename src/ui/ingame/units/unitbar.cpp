#include "ui/ingame/units/unitbar.h"

#include "engine/ui/graphics/box.h"
#include "staff/squad.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr size_t WATER_CELLS = 5;

}  // namespace

void UnitBar::Describe(engine::Members<UnitBar>& m) {
  m.Base<Component>()("seat", &UnitBar::seat_)("waterCell", &UnitBar::waterCell_);
}
REGISTER_TYPE(UnitBar);

void UnitBar::SetupCellsForUnit(const std::shared_ptr<Squad>& squad) {
  if (squad_) {
    squad_->OnTransportSeatChanged.RemoveAll(this);
    squad_->OnWaterAmountChanged.RemoveAll(this);
  }
  squad_ = squad;
  if (!squad) return;
  squad->OnTransportSeatChanged.Add(this, &UnitBar::ShowSeats);
  squad->OnWaterAmountChanged.Add(this, &UnitBar::ShowWater);
  ShowSeats();
  ShowWater();
}

void UnitBar::ShowSeats() {
  const size_t taken = squad_->Passengers().size();
  const auto seats = Repeat(*seat_, taken + std::max(squad_->FreeSeats(), 0));
  for (size_t i = 0; i < seats.size(); ++i) Part(*seats[i], "taken").SetActive(i < taken);
}

void UnitBar::ShowWater() {
  const float capacity = squad_->WaterCapacity();
  const auto cells = Repeat(*waterCell_, capacity > 0 ? WATER_CELLS : 0);
  for (size_t i = 0; i < cells.size(); ++i) {
    const float filled = squad_->WaterAmount() / capacity * WATER_CELLS - static_cast<float>(i);
    Part<engine::Box>(*cells[i], "water").SetFilled(engine::Clamp01(filled));
  }
}

}  // namespace corvantis
