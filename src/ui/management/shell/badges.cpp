#include "ui/management/shell/badges.h"

#include <algorithm>

#include "config/config.h"
#include "config/weatherconfig.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/weatherforecast.h"
#include "mails/mailinstance.h"
#include "story/objectives/genericobjective.h"
#include "ui/management/info/objectivespanel.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

void ShowBadgeCount(engine::SceneObject& tab, ptrdiff_t count) {
  Part(tab, "badge").SetActive(count > 0);
  SetText(tab, "count", std::to_string(count));
}

bool IsSevere(const WeatherForecast& weather) {
  const WeatherNotifications& limits = *Config::instance().devConfig.weatherNotifications;
  return std::ranges::max(weather.temperature) >= limits.hotTmpC ||
         std::ranges::min(weather.temperature) <= limits.coldTmpC ||
         std::ranges::max(weather.windSpeed) >= limits.windSpeedMs ||
         std::ranges::max(weather.precipitation) >= limits.rainAmountMm;
}

}  // namespace

void MessageCounter::Describe(engine::Members<MessageCounter>& m) { m.Base<Component>(); }
void ObjectivesNotification::Describe(engine::Members<ObjectivesNotification>& m) { m.Base<Component>(); }
void WeatherNotification::Describe(engine::Members<WeatherNotification>& m) { m.Base<Component>(); }
REGISTER_TYPE(MessageCounter);
REGISTER_TYPE(ObjectivesNotification);
REGISTER_TYPE(WeatherNotification);

void MessageCounter::Created() { RefreshOn(LevelDataHelper::MailsUpdated); }

void MessageCounter::Refresh() {
  const auto isUnread = [](const auto& mail) { return !mail->seen && !mail->deleted; };
  ShowBadgeCount(Object(), std::ranges::count_if(LevelDataHelper::Level().mails, isUnread));
}

void ObjectivesNotification::Created() {
  RefreshOn(LevelDataHelper::GameObjectivesChanged, ObjectivesPanel::OnObjectivePanelShown);
}

void ObjectivesNotification::Refresh() {
  const auto isNew = [](const auto& objective) { return !objective->seen && !objective->isHidden; };
  ShowBadgeCount(Object(), std::ranges::count_if(LevelDataHelper::Level().allObjectives, isNew));
}

void WeatherNotification::Created() { RefreshOn(LevelDataHelper::WeatherForecastChanged); }

void WeatherNotification::Refresh() {
  const auto& weather = LevelDataHelper::Level().weatherData;
  Part(Object(), "badge").SetActive(weather && IsSevere(*weather));
}

}  // namespace corvantis
