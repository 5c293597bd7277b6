#include "ui/ingame/units/unitbar.h"

#include "engine/ui/graphics/box.h"
#include "model/level/levelevents.h"
#include "staff/squad.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr size_t WATER_CELLS = 5;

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

// Crew and vehicle also change between duties.
void UnitBar::Created() {
  LevelDataHelper::SquadUpdated.Add(this, [this](const auto& squad) {
    if (squad_ && squad == squad_) ShowAll();
  });
}

// What changed while it was hidden.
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
  const float capacity = squad_->WaterCapacity();
  const auto cells = Repeat(*waterCell_, capacity > 0 ? WATER_CELLS : 0);
  for (size_t i = 0; i < cells.size(); ++i) {
    const float filled = squad_->WaterAmount() / capacity * WATER_CELLS - static_cast<float>(i);
    Part<engine::Box>(*cells[i], "water").SetFilled(engine::Clamp01(filled));
  }
}

}  // namespace corvantis
