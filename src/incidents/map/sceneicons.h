#pragma once
#include <string>
#include <vector>

#include "catalogue/assets/scenetypeicons.h"

namespace corvantis {

struct HintDetails;
class IncidentScene;
class Scene;

// The plate and the symbols by which a scene or an incident is shown.
struct SceneIcons {
  std::string background, backgroundInGame;  // colours of the style table: in lists; on the map
  EBackgroundType backgroundType = EBackgroundType::one;
  std::vector<Symbol> symbols;  // perhaps more than the plate holds

  size_t ShownCount() const;
  bool operator==(const SceneIcons&) const = default;

  // Symbols of the scene's hints, where it has some for the type's services.
  static SceneIcons Of(SceneType type, const IncidentScene& scene);
  static SceneIcons Of(const Scene& scene);
  // Plain symbols of the services.
  static SceneIcons Of(SceneType type);
  // In its service's colour, which tells the player whom to send.
  static Symbol SymbolOf(const HintDetails& hint);
};

}  // namespace corvantis
