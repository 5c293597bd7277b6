/*
 * Shows badges for unread mails, new objectives and severe weather. Each component asks for a
 * refresh on its events and works the badge out from the level's data, so no count is kept that
 * could drift.
 */
#include "ui/management/shell/badges.h"

#include <algorithm>

#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "mails/mailinstance.h"
#include "simulation/weatherreport.h"
#include "story/objectives/genericobjective.h"
#include "ui/management/info/objectivespanel.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

// At zero the badge is hidden, though the text is still written.
void ShowBadgeCount(engine::SceneObject& tab, ptrdiff_t count) {
  Part(tab, "badge").SetActive(count > 0);
  SetText(tab, "count", std::to_string(count));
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
  // A mail deleted before it was read no longer counts.
  const auto isUnread = [](const auto& mail) { return !mail->seen && !mail->deleted; };
  ShowBadgeCount(Object(), std::ranges::count_if(LevelDataHelper::Level().mails, isUnread));
}

void ObjectivesNotification::Created() {
  // The second event comes when the panel has marked its objectives as seen, which lets the badge
  // go out.
  RefreshOn(LevelDataHelper::GameObjectivesChanged, ObjectivesPanel::OnObjectivePanelShown);
}

void ObjectivesNotification::Refresh() {
  // Hidden objectives would announce something the player cannot find in the panel yet.
  const auto isNew = [](const auto& objective) { return !objective->seen && !objective->isHidden; };
  ShowBadgeCount(Object(), std::ranges::count_if(LevelDataHelper::Level().allObjectives, isNew));
}

void WeatherNotification::Created() { RefreshOn(LevelDataHelper::WeatherForecastChanged); }

void WeatherNotification::Refresh() {
  const auto& weather = LevelDataHelper::Level().weatherData;
  // The report can be missing, so it is tested before it is read, and then the badge stays off.
  Part(Object(), "badge").SetActive(weather && IsSevere(*weather));
}

}  // namespace corvantis
