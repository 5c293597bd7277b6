#include "model/level/levelevents.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "flow/gamemanager.h"
#include "model/saves/progressdata.h"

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

void Report(const std::vector<std::string>& subscribers, std::string_view event) {
  for (const std::string& type : subscribers)
    engine::LogError(engine::Format("Object of type {0} is hooked into {1} event", type, event));
}

}  // namespace

void CoroutinedInvoke(const engine::Event<int>& event, int data, float maxFrameTime) {
  if (GameManager::instance)
    GameManager::instance->StartRoutine(InvokeRoutine(event.OneByOne(), data, maxFrameTime));
  else
    event(data);
}

void VerifyHandlers() {
#define VERIFY(event) Report(event.Subscribers(), #event)
  VERIFY(MoneyUpdated), VERIFY(CareerPointsUpdated), VERIFY(SquadListUpdate), VERIFY(SquadUpdated);
  VERIFY(PredefinedSquadListUpdate), VERIFY(PredefinedSquadUpdated), VERIFY(UpdateTeamMemberShop);
  VERIFY(UpdateTeamMemberReserve), VERIFY(UpdateTeamMemberHospitalized), VERIFY(UpdateVehicleReserve);
  VERIFY(UpdateVehicleShop), VERIFY(GeneralStatsListUpdate), VERIFY(IncidentStatsListUpdate), VERIFY(GearUpdated);
  VERIFY(GearAssigned), VERIFY(DisplayWarningMessage), VERIFY(DispatcherAssigned), VERIFY(GameObjectivesChanged);
  VERIFY(ObjectiveUpdated), VERIFY(CityAreaChanged), VERIFY(MailsUpdated), VERIFY(DutyNumberChanged);
  VERIFY(WeatherForecastChanged), VERIFY(WeatherTimeChanged), VERIFY(ReputationChanged), VERIFY(ReputationChanged2);
#undef VERIFY
  Report(ProgressData::UnlockedVehicles.Subscribers(), "UnlockedVehicles");
  Report(ProgressData::UnlockedGears.Subscribers(), "UnlockedGears");
  Report(ProgressData::UnlockedFeatures.Subscribers(), "UnlockedFeatures");
}

}  // namespace corvantis::LevelDataHelper
