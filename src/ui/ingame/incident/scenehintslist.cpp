#include "ui/ingame/incident/scenehintslist.h"

#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scenehints.h"
#include "model/assets/assettablelibrary.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// The police's line may tell already that the suspects are armed.
std::vector<HintDetails> HintsToShow(const SceneHints& scene) {
  std::vector<HintDetails> hints = scene.hints;
  const bool isArmedTold = scene.weaponPossiblity == WeaponPossiblity::ARMED;
  std::erase_if(hints, [=](const HintDetails& hint) {
    return !hint.showInHint || (isArmedTold && hint.type == HintType::ARMED);
  });
  return hints;
}

}  // namespace

void SceneHintsList::Describe(engine::Members<SceneHintsList>& m) {
  m.Base<Component>()("hintTemplate", &SceneHintsList::hintTemplate_);
}
REGISTER_TYPE(SceneHintsList);

void SceneHintsList::SetHints(std::shared_ptr<IncidentScene> scene) {
  if (scene_) scene_->sceneHints->updateShowInfo.RemoveAll(this);
  scene_ = scene && !scene->isCallerScene && !scene->spawnedByCall ? std::move(scene) : nullptr;
  if (scene_) scene_->sceneHints->updateShowInfo.Add(this, &SceneHintsList::Refresh);
  Refresh();
}

void SceneHintsList::Refresh() {
  const auto hints = scene_ ? HintsToShow(*scene_->sceneHints) : std::vector<HintDetails>();
  Object().SetActive(!hints.empty());
  Repeat(*hintTemplate_, hints, [](engine::SceneObject& tag, const HintDetails& hint) {
    const Symbol& symbol = AssetTableLibrary::instance->sceneTypeIcons.GetIcons(hint.type);
    engine::Icon& icon = Part<engine::Icon>(tag, "icon");
    icon.SetName(symbol.icon);
    icon.SetColor(StyleColor(symbol.color));
    SetText(tag, "text", hint.description);
  });
}

}  // namespace corvantis
