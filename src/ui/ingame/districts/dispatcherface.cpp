#include "ui/ingame/districts/dispatcherface.h"

#include "city/district.h"
#include "engine/scene/sceneobject.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "staff/dispatcher.h"
#include "ui/ingame/districts/districttag.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/personimage.h"

namespace corvantis {

void DispatcherFace::Describe(engine::Members<DispatcherFace>& m) {
  m.Base<Component>()("face", &DispatcherFace::face_);
}
REGISTER_TYPE(DispatcherFace);

void DispatcherFace::SetDistrict(District& district) {
  district_ = &district;
  ManagementController& management = ManagementController::Current();
  management.UIToggled.Add(this, [this](bool) { Refresh(); });
  management.panels.InfoToggled.Add(this, [this](InfoType) { Refresh(); });
  district.DispatcherChanged.Add(this, [this](const auto&) { Refresh(); });
  Refresh();
}

void DispatcherFace::Refresh() {
  const auto dispatcher = district_->GetDispatcher();
  Object().SetActive(dispatcher && DistrictTag::AreDistrictsTheSubject() &&
                     LevelDataHelper::GetProgressData().dispatchersUnlocked);
  if (dispatcher) face_->Init(*dispatcher->appearance);
}

}  // namespace corvantis
