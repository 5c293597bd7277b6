#pragma once
#include "catalogue/assets/scenetypeicons.h"
#include "core/graphics/stringtosprite.h"
#include "core/update/scenesingleton.h"
#include "engine/animation/curve.h"

namespace corvantis {

// What the data folder's "AssetTables/assetTables.xml" holds.
struct AssetTables {
  static constexpr const char* typeName = "AssetTables";
  static void Describe(engine::Members<AssetTables>& members);

  SceneTypeIcons sceneTypeIcons;
  // Over the share of a scene's warning time that is left: the pause between two pulses of its marker; their speed.
  engine::Curve incidentTimeOut, incidentTimeOutSpeedAnimationPulse;
  engine::Curve damagePerDistansBomb;  // share of the damage over the share of the radius
};

// The tables and pictures that code picks by key, for the whole run. Images of layouts and <sprite name="…"> in texts
// find their pictures here.
class AssetTableLibrary final : public SceneSingleton<AssetTableLibrary>, public AssetTables {
 public:
  StringToSprite stringToSprite;

 private:
  void InitializeSingleton() override;
};

}  // namespace corvantis
