#include "flow/verifyhandlers.h"

#include "calendar/timecontroller.h"
#include "city/district.h"
#include "core/device/displaysettings.h"
#include "core/update/verifyeventhandlers.h"
#include "engine/space/postprocess.h"
#include "flow/cameramanager.h"
#include "flow/gameflow.h"
#include "incidents/live/incidentinstance.h"
#include "level/levelevents.h"
#include "level/setup.h"
#include "level/squads.h"
#include "model/saves/gamesaves.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "onsite/tasks/fighttask.h"
#include "ui/ingame/input/gamekeys.h"
#include "ui/management/info/objectivespanel.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/camera/gamecamera.h"

namespace corvantis {

// Only events that outlive a game are looked at: those of its own objects have ended with them.
void VerifyHandlersInMenu(const std::string& scene, engine::LoadMode) {
  if (scene != MENU_SCENE) return;
  LevelDataHelper::VerifyHandlers();
  TimeController::VerifyHandlers();
#define VERIFY(event) VerifyEventHandlers::VerifyUnhooked(event, #event)
  VERIFY(LevelDataHelper::SquadEntersMap), VERIFY(LevelDataHelper::SquadLeavesMap);
  VERIFY(LevelDataHelper::IncidentStatsRequested), VERIFY(GameSaves::Saving);
  VERIFY(ViewData::FilterUpdated), VERIFY(ViewData::DistrictSelected), VERIFY(ViewData::DistrictTagMouseOverEvent);
  VERIFY(ViewData::DistrictSelectedStatisticSelected), VERIFY(ViewData::LayerVisibilityChanged);
  VERIFY(ViewData::ShopsDismissed), VERIFY(District::DispatcherChangedStatic), VERIFY(IncidentInstance::QuitDutyAsked);
  VERIFY(FightTask::OnShootoutStarted), VERIFY(InjuredObject::Died), VERIFY(OnsiteScene::AnyBombExploded);
  VERIFY(SquadObject::LeavePositionChanged);
  VERIFY(GameKeys::PatrolPressed), VERIFY(GameKeys::GoToBasePressed), VERIFY(GameKeys::SearchGridPressed);
  VERIFY(GameKeys::FireGridPressed);
  VERIFY(ObjectivesPanel::OnObjectivePanelShown);
  // The effects of a camera that outlives the game may follow the options.
  VerifyEventHandlers::VerifyUnhookedWithExcpectedTypes(
      DisplaySettings::SettingsChanged, "DisplaySettings::SettingsChanged", {typeid(engine::PostProcess)});
  if (!CameraManager::instance) return;
  const GameCamera& camera = *CameraManager::instance->gameCamera;
  VERIFY(camera.OnPositionChanged), VERIFY(camera.SelectionStarted), VERIFY(camera.UnitGroupWanted);
  VerifyEventHandlers::VerifyUnhookedWithExpectedObjects(camera.OnZoomChanged, "camera.OnZoomChanged", {&camera});
#undef VERIFY
}

}  // namespace corvantis
