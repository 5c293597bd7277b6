#include "level/levelevents.h"

#include "core/update/verifyeventhandlers.h"
#include "engine/base/clock.h"
#include "level/playthrough.h"
#include "level/progressdata.h"

namespace corvantis::LevelDataHelper {
namespace {

engine::Routine InvokeRoutine(std::vector<std::function<void(int)>> handlers, int data, float maxFrameTime) {
  double frameStart = engine::TheClock().Precise();
  for (const auto& handler : handlers) {
    handler(data);
    if (engine::TheClock().Precise() - frameStart <= maxFrameTime) continue;
    co_await engine::NextFrame();
    frameStart = engine::TheClock().Precise();
  }
}

}  // namespace

void CoroutinedInvoke(const engine::Event<int>& event, int data, float maxFrameTime) {
  if (Playthrough::current)
    Playthrough::current->StartRoutine(InvokeRoutine(event.OneByOne(), data, maxFrameTime));
  else
    event(data);
}

void VerifyHandlers() {
#define VERIFY(event) VerifyEventHandlers::VerifyUnhooked(event, #event)
  VERIFY(MoneyUpdated), VERIFY(CareerPointsUpdated), VERIFY(SquadListUpdate), VERIFY(SquadUpdated);
  VERIFY(PredefinedSquadListUpdate), VERIFY(PredefinedSquadUpdated), VERIFY(UpdateTeamMemberShop);
  VERIFY(UpdateTeamMemberReserve), VERIFY(UpdateTeamMemberHospitalized), VERIFY(UpdateVehicleReserve);
  VERIFY(UpdateVehicleShop), VERIFY(GeneralStatsListUpdate), VERIFY(IncidentStatsListUpdate), VERIFY(GearUpdated);
  VERIFY(GearAssigned), VERIFY(DisplayWarningMessage), VERIFY(DispatcherAssigned), VERIFY(GameObjectivesChanged);
  VERIFY(ObjectiveUpdated), VERIFY(CityAreaChanged), VERIFY(MailsUpdated), VERIFY(DutyNumberChanged);
  VERIFY(WeatherForecastChanged), VERIFY(WeatherTimeChanged), VERIFY(ReputationChanged), VERIFY(ReputationChanged2);
#undef VERIFY
  VerifyEventHandlers::VerifyUnhooked(ProgressData::UnlockedVehicles, "UnlockedVehicles");
  VerifyEventHandlers::VerifyUnhooked(ProgressData::UnlockedGears, "UnlockedGears");
  VerifyEventHandlers::VerifyUnhooked(ProgressData::UnlockedFeatures, "UnlockedFeatures");
}

}  // namespace corvantis::LevelDataHelper
