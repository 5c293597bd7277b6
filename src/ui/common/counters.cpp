// The read-outs that the screens of a game share. Layouts add them by name.
#include "calendar/dutydateutil.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "map/records/districtsdata.h"
#include "ui/common/shifttime.h"

namespace corvantis {
namespace {

using LevelDataHelper::Level;

// The player's money, in the Text of its object.
struct TotalMoneyCounter final : engine::Component {
  static constexpr const char* typeName = "TotalMoneyCounter";
  static void Describe(engine::Members<TotalMoneyCounter>& m) { m.Base<Component>(); }

  void Created() override { LevelDataHelper::MoneyUpdated.Add(this, &TotalMoneyCounter::Show); }
  void Enabled() override { Show(Level().money); }
  void Show(int money) { Object().Get<engine::Text>()->SetText(CurrencyCharacters::GetFormattedAmount(money)); }
};

// "Dispatch center Oswego" or a scenario's title, in the Text of its object.
struct CityTextSetter final : engine::Component {
  static constexpr const char* typeName = "CityTextSetter";
  static void Describe(engine::Members<CityTextSetter>& m) { m.Base<Component>(); }

  void Created() override { LXManager::OnLanguageChanged.Add(this, &CityTextSetter::Enabled); }
  void Enabled() override {
    const LevelData& level = Level();
    std::string city = level.neighboursData ? level.neighboursData->LocalizedName() : "";
    if (city.empty()) city = level.districtsData->LocalizedName();
    if (!level.isScenario) city = LXManager::GetFormat("text.descriptions.CityTextSetter", city);
    Object().Get<engine::Text>()->SetText(city);
  }
};

// The time of the running duty or the start of the coming one, in those of its parts that the layout has.
struct DateTimePanel final : engine::Component {
  static constexpr const char* typeName = "DateTimePanel";
  static void Describe(engine::Members<DateTimePanel>& m) {
    m.Base<Component>().NotSaved("timeText", &DateTimePanel::timeText).NotSaved("dateText", &DateTimePanel::dateText);
    m.NotSaved("amPmText", &DateTimePanel::amPmText).NotSaved("dayNightIcon", &DateTimePanel::dayNightIcon);
  }

  void Created() override { LXManager::OnLanguageChanged.Add(this, &DateTimePanel::Enabled); }
  void Enabled() override { Show(Minute()); }
  void Update() override {
    if (const engine::DateTime now = Minute(); now != shown) Show(now);
  }
  static engine::DateTime Minute() { return std::chrono::floor<std::chrono::minutes>(ShiftTime::Now()); }
  void Show(engine::DateTime time) {
    shown = time;
    const int day = static_cast<int>(static_cast<unsigned>(engine::DateOf(time).day()));
    if (timeText) timeText->SetText(DutyDateUtil::FormatTime(time));
    if (amPmText) amPmText->SetText(DutyDateUtil::FormatAmPm(time));
    if (dateText)
      dateText->SetText(
          LXManager::GetFormat("text.ingame.dutyDate", Level().dutyNumber + 1, day, DutyDateUtil::FormatMonth(time)));
    if (dayNightIcon) dayNightIcon->SetName(Level().isNight ? "weather-night" : "weather-sunny");
  }

  engine::Ref<engine::Text> timeText, amPmText, dateText;
  engine::Ref<engine::Icon> dayNightIcon;
  engine::DateTime shown;
};

}  // namespace

REGISTER_TYPE(TotalMoneyCounter);
REGISTER_TYPE(CityTextSetter);
REGISTER_TYPE(DateTimePanel);

}  // namespace corvantis
