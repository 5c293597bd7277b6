#include "ui/management/info/districtselector.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/dropdown.h"
#include "game/gamemanager.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"

namespace corvantis {

void DistrictSelector::Describe(engine::Members<DistrictSelector>& m) {
  m.Base<Component>()("districtOnStatistic", &DistrictSelector::districtOnStatistic_);
}
REGISTER_TYPE(DistrictSelector);

void DistrictSelector::Started() {
  if (!GameManager::instance) return;
  std::vector<std::string> names = GameManager::instance->cityArea->GetAreasNames();
  names.insert(names.begin(), "text.descriptions.All");
  engine::DropDown& dropDown = *Object().Get<engine::DropDown>();
  dropDown.SetOptions(std::move(names));
  dropDown.Changed.Add(this, &DistrictSelector::OnDistrictSelectorChange);
  if (districtOnStatistic_) {
    ViewData::DistrictSelectedStatisticSelected.Add(this, &DistrictSelector::DistrictChanged);
    return DistrictChanged(ViewData::SelectedDistrictStatistic());
  }
  ViewData::DistrictSelected.Add(this, [this](District* district, bool) { DistrictChanged(district); });
  DistrictChanged(ViewData::SelectedDistrict());
  // During a duty none can be selected.
  const auto lock = [&dropDown](bool viewOnly) { dropDown.SetInteractable(!viewOnly); };
  ManagementController::Current().viewOnlyChange.Add(this, lock);
  lock(ManagementController::Current().ViewOnly());
}

void DistrictSelector::OnDistrictSelectorChange(int index) {
  District* district = index == 0 ? nullptr : GameManager::instance->cityArea->districts.at(index - 1).get();
  ManagementController& management = ManagementController::Current();
  if (districtOnStatistic_) return management.SelectDistrictStatistic(district);
  management.SelectDistrict(district, false);
  ViewData::SelectDistrictStatistic(district);
}

void DistrictSelector::DistrictChanged(District* district) {
  const auto& districts = GameManager::instance->cityArea->districts;
  const auto found = std::ranges::find(districts, district, &std::shared_ptr<District>::get);
  Object().Get<engine::DropDown>()->SetValue(found == districts.end() ? 0 : found - districts.begin() + 1,
                                             engine::Tell::NOBODY);
}

}  // namespace corvantis
