#include "incidents/map/sceneicons.h"

#include <algorithm>
#include <array>

#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "model/assets/assettablelibrary.h"

namespace corvantis {
namespace {

const std::string SECURED_POST = "securedPost", UNGUARDED_POST = "unguardedPost";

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

bool ShowsAnyOf(const Symbol& symbol, SceneType services) {
  using enum SceneType;
  return std::ranges::any_of(std::array{POLICE, MEDICAL, FIRE}, [&](SceneType service) {
    return HasAll(services, service) && symbol.color == IconTable().GetDefaultSymbolIcons(service).front().color;
  });
}

// A service that has done its part leaves the mark to those that are still needed.
std::vector<Symbol> SymbolsFor(SceneType type, std::vector<Symbol> symbols) {
  using enum SceneType;
  const SceneType done = Without(POLICE | MEDICAL | FIRE, type);
  if (std::ranges::any_of(symbols, [&](const Symbol& symbol) { return ShowsAnyOf(symbol, type); }))
    std::erase_if(symbols, [&](const Symbol& symbol) { return ShowsAnyOf(symbol, done); });
  return symbols;
}

void ApplyOverride(SceneIcons& icons, const SceneTypeIcons::Override& look, SceneType type) {
  const SceneTypeIcons::Plate& plain = IconTable().GetBackgroundByType(icons.backgroundType);
  if (!look.background.empty()) icons.background = look.background;
  icons.backgroundInGame = look.inGame.empty() ? plain.inGame : look.inGame;
  icons.symbols = SymbolsFor(type, look.symbols);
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

// Reports go on to show whom it took.
const std::string& LookOf(const IncidentScene& scene) {
  if (scene.HasEnded()) return scene.iconMap;
  if (scene.sceneHints->isSecured) return SECURED_POST;
  return scene.iconMap.ends_with("Post") && scene.sceneHints->IsCleared() ? UNGUARDED_POST : scene.iconMap;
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
  const std::string& name = LookOf(scene);
  if (const auto* look = IconTable().GetOverride(name); look && !look->symbols.empty()) {
    ApplyOverride(icons, *look, type);
    return icons;
  }
  if (!scene.iconMap.empty())
    engine::LogWarning("IncidentScene.iconMap=" + scene.iconMap + " Exists but not have icons");
  if (type == SceneType::BIGFIRE) return Of(type);
  FillSlots(icons, type, scene.sceneHints->hints);
  return icons;
}

SceneIcons SceneIcons::Of(const Scene& scene) {
  const SceneType type = scene.SceneTypeView();
  // No squad ever reaches a tornado, so it would never show what it is.
  const bool isUnknown = scene.IsKnownFromCallOnly() && type != SceneType::SCENARIO_EVENT;
  return isUnknown ? Of(type) : Of(type, *scene.incidentScene);
}

}  // namespace corvantis
