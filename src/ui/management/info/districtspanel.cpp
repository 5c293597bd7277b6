/*
 * Hands the city area's districts to a list view whenever the panel is enabled; without a game
 * manager the list keeps what it had.
 */
#include "ui/management/info/districtspanel.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {

void DistrictsPanel::Describe(engine::Members<DistrictsPanel>& m) {
  m.Base<Component>()("content", &DistrictsPanel::list_);
}
REGISTER_TYPE(DistrictsPanel);

void DistrictsPanel::Enabled() {
  if (GameManager::instance) list_->UpdateList(GameManager::instance->cityArea->districts);
}

}  // namespace corvantis
