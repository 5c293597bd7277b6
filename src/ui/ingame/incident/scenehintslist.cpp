#include "ui/ingame/incident/scenehintslist.h"

#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scenehints.h"
#include "incidents/map/sceneicons.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

struct Line {
  Symbol symbol;
  std::string text;
};

// The police's line may tell already that the suspects are armed.
std::vector<Line> LinesFor(const SceneHints& scene) {
  if (scene.isSecured) return {{{"check", "story"}, SceneHints::GetLeString("secured")}};
  if (scene.IsCleared()) return {{{"flag-variant", "story"}, SceneHints::GetLeString("unguarded")}};
  const bool isArmedTold = scene.weaponPossiblity == WeaponPossiblity::ARMED;
  std::vector<Line> lines;
  for (const HintDetails& hint : scene.hints)
    if (hint.showInHint && !(isArmedTold && hint.type == HintType::ARMED))
      lines.push_back({SceneIcons::SymbolOf(hint), hint.description});
  return lines;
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
  const auto lines = scene_ ? LinesFor(*scene_->sceneHints) : std::vector<Line>();
  Object().SetActive(!lines.empty());
  Repeat(*hintTemplate_, lines, [](engine::SceneObject& tag, const Line& line) {
    engine::Icon& icon = Part<engine::Icon>(tag, "icon");
    icon.SetName(line.symbol.icon);
    icon.SetColor(StyleColor(line.symbol.color));
    SetText(tag, "text", line.text);
  });
}

}  // namespace corvantis
