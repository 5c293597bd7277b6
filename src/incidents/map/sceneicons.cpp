#include "incidents/map/sceneicons.h"

#include <algorithm>

#include "catalogue/assets/assettablelibrary.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"

namespace corvantis {
namespace {

const SceneTypeIcons& IconTable() { return AssetTableLibrary::instance->sceneTypeIcons; }

SceneIcons EmptyPlate(SceneType type) {
  const SceneTypeIcons::Plate& onMap = IconTable().GetBackgroundInGame(type);
  return {IconTable().GetBackground(type).background, onMap.inGame, onMap.backgroundType};
}

// Whose symbol stands in which slot; empty where there is only one service.
std::vector<SceneType> SymbolOrder(SceneType type) {
  using enum SceneType;
  if (HasAll(type, POLICE | MEDICAL | FIRE)) return {POLICE, MEDICAL, FIRE};
  if (HasAll(type, MEDICAL | FIRE)) return {FIRE, MEDICAL};
  if (HasAll(type, POLICE | FIRE)) return {POLICE, FIRE};
  if (HasAll(type, POLICE | MEDICAL)) return {POLICE, MEDICAL};
  return {};
}

void ApplyOverride(SceneIcons& icons, const SceneTypeIcons::Override& look) {
  const SceneTypeIcons::Plate& plain = IconTable().GetBackgroundByType(icons.backgroundType);
  icons.background = look.background.empty() ? plain.background : look.background;
  icons.backgroundInGame = look.inGame.empty() ? plain.inGame : look.inGame;
  icons.symbols = look.symbols;
  if (icons.symbols.size() <= 3) icons.backgroundType = static_cast<EBackgroundType>(icons.symbols.size() - 1);
}

// The most special hint, which has the lowest priority, gives a slot its symbol.
void FillSlots(SceneIcons& icons, SceneType type, std::vector<HintDetails> hints) {
  std::ranges::stable_sort(hints, {}, &HintDetails::priority);
  const std::vector<SceneType> order = SymbolOrder(type);
  for (size_t slot = 0; slot <= static_cast<size_t>(icons.backgroundType); ++slot) {
    const SceneType service = slot < order.size() ? order[slot] : type;
    const auto hint = std::ranges::find_if(
        hints, [&](const HintDetails& each) { return each.showInHint && HasAll(service, each.sceneTypeCanBy); });
    if (hint == hints.end()) {
      std::ranges::copy(IconTable().GetDefaultSymbolIcons(service), std::back_inserter(icons.symbols));
    } else {
      icons.symbols.push_back(SceneIcons::SymbolOf(*hint));
      hints.erase(hint);
    }
  }
}

}  // namespace

Symbol SceneIcons::SymbolOf(const HintDetails& hint) {
  Symbol symbol = IconTable().GetIcons(hint.type);
  if (hint.sceneTypeCanBy != SceneType::SEARCH)
    symbol.color = IconTable().GetDefaultSymbolIcons(hint.sceneTypeCanBy).front().color;
  return symbol;
}

size_t SceneIcons::ShownCount() const { return std::min(symbols.size(), static_cast<size_t>(backgroundType) + 1); }

SceneIcons SceneIcons::Of(SceneType type) {
  SceneIcons icons = EmptyPlate(type);
  icons.symbols = IconTable().GetDefaultSymbolIcons(type);
  return icons;
}

SceneIcons SceneIcons::Of(SceneType type, const IncidentScene& scene) {
  SceneIcons icons = EmptyPlate(type);
  if (const auto* look = IconTable().GetOverride(scene.iconMap); look && !look->symbols.empty()) {
    ApplyOverride(icons, *look);
    return icons;
  }
  if (!scene.iconMap.empty())
    engine::LogWarning("IncidentScene.iconMap=" + scene.iconMap + "Exists but not have icons");
  if (type == SceneType::BIGFIRE) return Of(type);
  FillSlots(icons, type, scene.sceneHints->hints);
  return icons;
}

SceneIcons SceneIcons::Of(const Scene& scene) { return Of(scene.SceneTypeView(), *scene.incidentScene); }

}  // namespace corvantis
