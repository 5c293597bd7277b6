/*
 * Reads the icon tables from XML and picks from them the symbols and plates for a type of scene, a
 * hint or a name. The lists are searched from the front, and the defaults stand in where nothing
 * fits, except for overrides. Symbols and plates compare flags differently: a symbol needs its own
 * flags to be among those of the scene, a plate needs the very same set.
 */
#include "catalogue/assets/scenetypeicons.h"

#include <algorithm>
#include <numeric>

#include "engine/base/type.h"

namespace corvantis {
namespace {

// The document lists flags one by one; here they become one value. An empty list gives UNKNOWN.
SceneType Joined(const std::vector<SceneType>& flags) {
  return std::accumulate(flags.begin(), flags.end(), SceneType::UNKNOWN, std::bit_or());
}

// The pointer leads into the list itself, so it holds only as long as the list isn't changed.
template <class T>
const T* First(const std::vector<T>& list, const auto& key, auto keyOf) {
  const auto found = std::ranges::find(list, key, keyOf);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

void SceneTypeIcons::Describe(engine::Members<SceneTypeIcons>& m) {
  using S = SceneTypeIcons;
  m("plates", &S::plates).Xml("plate").XmlFlat()("hints", &S::hints).Xml("hint").XmlFlat();
  m("types", &S::types).Xml("type").XmlFlat()("overrides", &S::overrides).Xml("override").XmlFlat();
  m("defaultPlate", &S::defaultPlate)("defaultSymbol", &S::defaultSymbol);
}

void SceneTypeIcons::Plate::Describe(engine::Members<Plate>& m) {
  m("sceneType", &Plate::sceneType)("backgroundType", &Plate::backgroundType);
  m("background", &Plate::background).XmlRequired()("inGame", &Plate::inGame).XmlRequired();
}

void SceneTypeIcons::HintSymbol::Describe(engine::Members<HintSymbol>& m) {
  m.Base<Symbol>()("hintType", &HintSymbol::hintType).XmlRequired();
}

void SceneTypeIcons::TypeSymbol::Describe(engine::Members<TypeSymbol>& m) {
  m.Base<Symbol>()("sceneType", &TypeSymbol::sceneType).XmlRequired();
}

void SceneTypeIcons::Override::Describe(engine::Members<Override>& m) {
  m("name", &Override::name).XmlRequired()("symbols", &Override::symbols).Xml("symbol").XmlFlat();
  m("background", &Override::background)("inGame", &Override::inGame);
}

const Symbol& SceneTypeIcons::GetIcons(HintType hint) const {
  const Symbol* symbol = First(hints, hint, &HintSymbol::hintType);
  return symbol ? *symbol : defaultSymbol;
}

std::vector<Symbol> SceneTypeIcons::GetDefaultSymbolIcons(SceneType type) const {
  std::vector<Symbol> symbols;
  for (const TypeSymbol& symbol : types)
    if (HasAll(type, Joined(symbol.sceneType))) symbols.push_back(symbol);
  // Callers can count on at least one symbol.
  if (symbols.empty()) symbols.push_back(defaultSymbol);
  return symbols;
}

const SceneTypeIcons::Plate& SceneTypeIcons::GetBackground(SceneType type) const {
  // Plates are compared by the whole set of flags, so a SEARCH left in would miss the plate of the
  // same type without it.
  return GetBackgroundInGame(Without(type, SceneType::SEARCH));
}

const SceneTypeIcons::Plate& SceneTypeIcons::GetBackgroundInGame(SceneType type) const {
  const Plate* plate = First(plates, type, [](const Plate& each) { return Joined(each.sceneType); });
  return plate ? *plate : defaultPlate;
}

const SceneTypeIcons::Plate& SceneTypeIcons::GetBackgroundByType(EBackgroundType type) const {
  // Several plates may share a background type; the first is taken.
  const Plate* plate = First(plates, type, &Plate::backgroundType);
  return plate ? *plate : defaultPlate;
}

const SceneTypeIcons::Override* SceneTypeIcons::GetOverride(std::string_view name) const {
  return First(overrides, name, &Override::name);
}

}  // namespace corvantis
