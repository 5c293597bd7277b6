#include "ui/menus/setup/customizegamewindow.h"

#include "calendar/dutydateutil.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "content/calls/callids.h"
#include "core/audio/buttonassignment.h"
#include "engine/base/guarded.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/graphics/text.h"
#include "level/menuchoices.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "ui/menus/options/settingrows.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

std::vector<SettingRows::Option> MonthOptions() {
  std::vector<SettingRows::Option> months;
  for (int month = 1; month <= 12; ++month) months.push_back({DutyDateUtil::FormatMonth(month), month});
  return months;
}

}  // namespace

void CustomizeGameWindow::Describe(engine::Members<CustomizeGameWindow>& m) {
  m.Base<Component>()("rows", &CustomizeGameWindow::rows_);
}
REGISTER_TYPE(CustomizeGameWindow);

void CustomizeGameWindow::Reset() {
  monthSelected_ = static_cast<int>(unsigned{engine::DateOf(engine::TheClock().Now()).month()});
  forceAreaExpand_ = answerCalls_ = true;
  enable911Calls_ = false;
  for (auto& [id, isOn] : modulesOn_) isOn = true;
}

void CustomizeGameWindow::Show() {
  Object().SetActive(true);
  rows_->Clear();
  AddRows();
  engine::Guarded([this] { AddStoryRows(); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "doneBtn"), [this] { Object().SetActive(false); });
}

void CustomizeGameWindow::AddRows() {
  AddNames();
  rows_->Choice("text.menu.startMonth", monthSelected_, MonthOptions());
  rows_->Switch("text.menu.forceAreaExpand", forceAreaExpand_);
  rows_->Switch("text.menu.answerCalls", answerCalls_);
  if (std::ranges::any_of(GetAllCallsIds(true), IsCallFrom911))
    rows_->Switch("text.menu.enable911Calls", enable911Calls_);
}

// The game uses both names or neither.
void CustomizeGameWindow::AddNames() {
  engine::TextField& first = rows_->Field("text.descriptions.Name", name_);
  engine::TextField& last = rows_->Field("text.descriptions.LastName", lastName_);
  const auto hint = [&first, &last](const std::string&) {
    const bool isAny = first.GetText().empty() && last.GetText().empty();
    for (engine::TextField* name : {&first, &last})
      Part<engine::Text>(name->Object(), "placeholder").SetKey(isAny ? "text.menu.byChance" : "text.menu.bothNames");
  };
  for (engine::TextField* name : {&first, &last}) name->Changed.Add(this, hint);
  hint({});
}

void CustomizeGameWindow::AddStoryRows() {
  const std::string& path = Config::instance().devConfig.storyModulesConfig->freegame.StoryModulesPath;
  bool isFirst = true;
  for (const auto story = StoryModuleListData::FromStreamingAssets(path); const auto& module : story->storyModules) {
    if (!module->freegameSpecification || !module->freegameSpecification->userCanDeactivate) continue;
    if (std::exchange(isFirst, false)) rows_->Heading("text.menu.stories");
    rows_->Switch("text.descriptions." + module->id, modulesOn_.try_emplace(module->id, true).first->second);
  }
}

void CustomizeGameWindow::PreparDataStatic(MenuChoices& choices) const {
  using namespace std::chrono;
  choices.Namee = name_;
  choices.LastName = lastName_;
  if (!name_.empty() && !lastName_.empty()) name_.clear(), lastName_.clear();
  choices.DayTimeCustomize = local_days{engine::DateOf(engine::TheClock().Now()).year() / monthSelected_ / 1};
  choices.ForceAreaExpand = forceAreaExpand_;
  choices.Enable911Calls = enable911Calls_;
  choices.AnswerCalls = answerCalls_;
  for (const auto& [id, isOn] : modulesOn_) choices.UserCanDeactivateValues[id] = !isOn;
}

}  // namespace corvantis
