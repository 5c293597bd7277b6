/*
 * Feeds the inbox list with the mails of the chosen tab. What was listed last is kept in listed_,
 * so a refresh does not take away a mail whose state has just changed.
 */
#include "ui/management/info/mailpanel.h"

#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "mails/mailinstance.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

void MailPanel::Describe(engine::Members<MailPanel>& m) {
  m.Base<Component>()("filters", &MailPanel::filters_)("content", &MailPanel::list_);
}
REGISTER_TYPE(MailPanel);

void MailPanel::Created() {
  filters_->TabSelected.Add(this, [this](int) { UpdateToggleState(); });
  RefreshOn(LevelDataHelper::MailsUpdated);
}

void MailPanel::UpdateToggleState() {
  // Has to be empty before the refresh, or mails of the former tab would pass the filter.
  listed_.clear();
  list_->Clear();
  list_->ShowTop();
  RequestRefresh();
}

void MailPanel::Refresh() {
  const LevelData* level = LevelDataHelper::GetLevelData();
  if (!level) return;
  // A copy, so that filtering leaves the level's own mails alone.
  auto mails = level->mails;
  const bool wantsRead = filters_->SelectedIndex() == 1;
  std::erase_if(mails, [&](const auto& mail) {
    // On the unread tab, a listed mail that is then read no longer matches but stays, as it is in
    // listed_. A deleted one goes at once.
    return mail->deleted || (mail->seen != wantsRead && std::ranges::count(listed_, mail) == 0);
  });
  list_->UpdateList(listed_ = std::move(mails));
}

}  // namespace corvantis
