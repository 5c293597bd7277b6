#include "ui/ingame/units/unitbar.h"

#include <cmath>

#include "engine/ui/graphics/box.h"
#include "staff/squad.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr float WATER_OF_CELL = 40.01f;

void ShowTaken(engine::SceneObject& seat, size_t taken, int count) {
  const auto seats = Repeat(seat, count);
  for (size_t i = 0; i < seats.size(); ++i) Part(*seats[i], "taken").SetActive(i < taken);
}

}  // namespace

void UnitBar::Describe(engine::Members<UnitBar>& m) {
  m.Base<Component>()("crewSeat", &UnitBar::crewSeat_)("seat", &UnitBar::seat_)("waterCell", &UnitBar::waterCell_);
  m("showsCrew", &UnitBar::showsCrew_);
}
REGISTER_TYPE(UnitBar);

// Crews change between duties, while the units' list is hidden.
void UnitBar::Enabled() {
  if (squad_) ShowAll();
}

void UnitBar::SetupCellsForUnit(const std::shared_ptr<Squad>& squad) {
  if (squad_) {
    squad_->OnTeamMemberRemoved.RemoveAll(this);
    squad_->OnTransportSeatChanged.RemoveAll(this);
    squad_->OnWaterAmountChanged.RemoveAll(this);
  }
  squad_ = squad;
  if (!squad) return;
  squad->OnTeamMemberRemoved.Add(this, &UnitBar::ShowCrew);
  squad->OnTransportSeatChanged.Add(this, &UnitBar::ShowSeats);
  squad->OnWaterAmountChanged.Add(this, &UnitBar::ShowWater);
  ShowAll();
}

void UnitBar::ShowAll() {
  ShowCrew();
  ShowSeats();
  ShowWater();
}

void UnitBar::ShowCrew() {
  if (showsCrew_) ShowTaken(*crewSeat_, squad_->members.size(), squad_->MaxMemberCount());
}

void UnitBar::ShowSeats() {
  const int taken = static_cast<int>(squad_->Passengers().size());
  ShowTaken(*seat_, taken, taken + std::max(squad_->FreeSeats(), 0));
}

void UnitBar::ShowWater() {
  float water = squad_->WaterAmount(), capacity = squad_->WaterCapacity();
  for (engine::SceneObject* cell : Repeat(*waterCell_, static_cast<size_t>(std::ceil(capacity / WATER_OF_CELL)))) {
    Part<engine::Box>(*cell, "water").SetFilled(water >= WATER_OF_CELL ? 1 : water / capacity);
    water = std::max(water - WATER_OF_CELL, 0.0f);
    capacity -= WATER_OF_CELL;
  }
}

}  // namespace corvantis
