#include "ui/ingame/incident/scenehintslist.h"

#include <algorithm>

#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scenehints.h"
#include "incidents/map/sceneicons.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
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
  std::vector<HintDetails> shown;
  if (scene_) std::ranges::copy_if(scene_->sceneHints->hints, std::back_inserter(shown), &HintDetails::showInHint);
  Object().SetActive(!shown.empty());
  Repeat(*hintTemplate_, shown, [](engine::SceneObject& tag, const HintDetails& hint) {
    const Symbol symbol = SceneIcons::SymbolOf(hint);
    engine::Icon& icon = Part<engine::Icon>(tag, "icon");
    icon.SetName(symbol.icon);
    icon.SetColor(StyleColor(symbol.color));
    SetText(tag, "text", hint.description);
  });
}

}  // namespace corvantis
