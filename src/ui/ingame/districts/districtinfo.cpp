#include "ui/ingame/districts/districtinfo.h"

#include "city/district.h"
#include "core/audio/buttonassignment.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "duty/districtfigures.h"
#include "engine/ui/controls/button.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "staff/dispatcher.h"
#include "ui/ingame/districts/districtpicture.h"
#include "ui/ingame/scenes/unitcounters.h"
#include "ui/management/descriptions.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/personimage.h"

namespace corvantis {

void DistrictInfo::Describe(engine::Members<DistrictInfo>& m) {
  using D = DistrictInfo;
  m.Base<Component>()("summary", &D::summary_);
  m("dispatcherBlock", &D::dispatcherBlock_)("dispatchersPage", &D::dispatchersPage_)("backButton", &D::backButton_);
  m("setDispatcherButton", &D::setDispatcherButton_)("removeDispatcher", &D::removeDispatcher_);
  m("picture", &D::picture_)("districtUnits", &D::districtUnits_);
  m("dispatcherPhoto", &D::dispatcherPhoto_)("dispatcherList", &D::dispatcherList_);
}
REGISTER_TYPE(DistrictInfo);

void DistrictInfo::InitializeSingleton() {
  ButtonAssignment::Assign(*backButton_, [this] { SelectPage(Page::SUMMARY); });
  ButtonAssignment::Assign(*setDispatcherButton_, [this] { SelectPage(Page::DISPATCHERS); });
  ButtonAssignment::Assign(*removeDispatcher_, [this] { district_->RemoveDispatcher(); });
  ProgressData::UnlockedFeatures.Add(this, [this](const ProgressData&) { Fill(); });
}

void DistrictInfo::Show(District& district, Page page) {
  district_ = &district;
  following_ = std::make_unique<engine::Subscriber>();
  district.OnDistrictDataInfoNeedUpdate.Add(following_.get(), [this] { Fill(); });
  district.DispatcherChanged.Add(following_.get(), [this](const auto&) { Fill(); });
  picture_->Show(*GameManager::instance->cityArea, district);
  SelectPage(page);
}

std::string DistrictInfo::Name() const { return district_ ? district_->DistrictName() : ""; }

void DistrictInfo::AssignDispatcher(Dispatcher& dispatcher) {
  dispatcher.AssignToArea(*district_);
  SelectPage(Page::SUMMARY);
}

void DistrictInfo::SelectPage(Page page) {
  summary_->SetActive(page == Page::SUMMARY);
  dispatchersPage_->SetActive(page == Page::DISPATCHERS);
  if (page == Page::DISPATCHERS) dispatcherList_->UpdateList(GameManager::instance->levelData->dispatchers);
  Fill();
}

void DistrictInfo::Fill() {
  if (!district_ || !IsActive() || !GameManager::instance) return;
  const int scenes = district_->SceneCount(), reacted = InterventionCount(*district_);
  SetText(*summary_, "incidentNumber", std::to_string(scenes));
  SetText(*summary_, "interventionNumber", std::to_string(reacted));
  SetText(*summary_, "emergencyNumber", std::to_string(scenes - reacted));
  districtUnits_->Show(UnitCounts::In(*district_));
  FillDispatcher();
}

void DistrictInfo::FillDispatcher() {
  const auto dispatcher = district_->GetDispatcher();
  dispatcherBlock_->SetActive(GameManager::instance->levelData->progressData->dispatchersUnlocked);
  removeDispatcher_->Object().SetActive(dispatcher != nullptr);
  dispatcherPhoto_->Object().SetActive(dispatcher != nullptr);
  if (dispatcher) dispatcherPhoto_->Init(*dispatcher->appearance);
  SetText(*dispatcherBlock_, "dispatcherName",
          dispatcher ? dispatcher->FullName() : "text.descriptions.noDispatcherAssigned");
}

void DispatcherLabel::Describe(engine::Members<DispatcherLabel>& m) { m.Base<ListRow>(); }
REGISTER_TYPE(DispatcherLabel);

void DispatcherLabel::UpdateElementData() {
  const Dispatcher& dispatcher = *Element();
  Part<PersonImage>(Object(), "portrait").Init(*dispatcher.appearance);
  SetText(Object(), "name", dispatcher.FullName());
  SetText(Object(), "occupation", OccupationText(dispatcher));
  SetText(
      Object(), "work",
      LXManager::GetFormat("text.dutyMap.dispatcherWork", dispatcher.ActionsPerMinute, dispatcher.Districts().size()));
  SetText(Object(), "salary", CurrencyCharacters::GetFormattedAmount(dispatcher.GetSalary()));
}

}  // namespace corvantis
