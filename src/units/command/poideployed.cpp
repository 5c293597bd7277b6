#include "units/command/poideployed.h"

#include "calendar/timecontroller.h"
#include "city/poi/poi.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

void POIDeployed::Set(POI& store, PoiType type) { store_ = &store, type_ = type; }

void POIDeployed::PackUp() {
  if (station_) store_->RemoveStation(*station_);
  Object().Destroy();
}

void POIDeployed::CustomUpdate() {
  if (IsReady() || IsDestroyed()) return;
  deployTime_ -= TimeController::GameTimeDelta();
  if (deployTime_ <= 0) station_ = store_->AddDeployedStation(Object().Position(), type_);
}

}  // namespace corvantis
