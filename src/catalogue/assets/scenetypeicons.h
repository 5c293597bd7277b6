#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "content/incidents/hinttype.h"
#include "content/incidents/scenetype.h"
#include "core/graphics/symbol.h"

namespace corvantis {

// For how many symbols a plate is laid out.
enum class EBackgroundType { one, two, three };
ENUMERATORS(EBackgroundType, one, two, three)

// What the markers and rows of incidents show: symbols on a plate, which is a colour of the style table. Of several
// entries that fit, the first counts; where none does, the default.
class SceneTypeIcons {
 public:
  static constexpr const char* typeName = "SceneTypeIcons";
  static void Describe(engine::Members<SceneTypeIcons>& members);

  struct Plate {
    static constexpr const char* typeName = "SceneTypeBackGround";
    static void Describe(engine::Members<Plate>& members);

    std::vector<SceneType> sceneType;  // its flags
    EBackgroundType backgroundType = EBackgroundType::one;
    std::string background, inGame;  // in lists; on the map
  };
  struct HintSymbol : Symbol {
    static constexpr const char* typeName = "SceneTypeAssets";
    static void Describe(engine::Members<HintSymbol>& members);

    HintType hintType = HintType::ARMED;
  };
  struct TypeSymbol : Symbol {
    static constexpr const char* typeName = "SceneTypeDefaultSprite";
    static void Describe(engine::Members<TypeSymbol>& members);

    std::vector<SceneType> sceneType;
  };
  // A look that a scene asks for by name.
  struct Override {
    static constexpr const char* typeName = "SceneIconOverride";
    static void Describe(engine::Members<Override>& members);

    std::string name;
    std::vector<Symbol> symbols;
    std::string background, inGame;  // empty: the usual ones
  };

  std::vector<Plate> plates;
  std::vector<HintSymbol> hints;
  std::vector<TypeSymbol> types;
  std::vector<Override> overrides;
  Plate defaultPlate;
  Symbol defaultSymbol;

  const Symbol& GetIcons(HintType hint) const;
  // One for each entry whose flags the type has.
  std::vector<Symbol> GetDefaultSymbolIcons(SceneType type) const;
  // In lists a search makes no difference; on the map it does.
  const Plate& GetBackground(SceneType type) const;
  const Plate& GetBackgroundInGame(SceneType type) const;
  const Plate& GetBackgroundByType(EBackgroundType type) const;
  // Null for an unknown name.
  const Override* GetOverride(std::string_view name) const;
};

}  // namespace corvantis
