#pragma once
#include <optional>

#include "engine/ui/graphic.h"
#include "ui/ingame/onsite/stagespace.h"

namespace corvantis {

class OnsiteItemObject;
class OnsiteScene;
class StageCrowd;
class TeamMemberObject;

// What moves on a stage between the ground and the people: flames, water, shots, a blast, the ways that members walk.
class StageEffects final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "StageEffects";
  static void Describe(engine::Members<StageEffects>& members);

  StageEffects() : Graphic(false) {}

  // Every frame. The crowd stays with it.
  void Show(OnsiteScene& stage, const StageSpace& space, const StageCrowd& crowd);
  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  struct Blast {
    engine::Vector3 middle;
    float radius, at;
  };
  class Painter;

  void OnBombExploded(engine::Vector3 middle, float radius) { blast_ = {middle, radius, time_}; }
  bool IsAnythingMoving() const;
  void DrawFire(const Painter& painter, const OnsiteItemObject& fire) const;
  void DrawWater(const Painter& painter, engine::Vector3 from, engine::Vector3 to) const;
  void DrawWay(const Painter& painter, const TeamMemberObject& member) const;
  void DrawBullets(const Painter& painter) const;
  void DrawBlast(const Painter& painter) const;

  engine::Color flame_, flameCore_, water_;
  engine::Ref<OnsiteScene> stage_;
  StageSpace space_;
  const StageCrowd* crowd_ = nullptr;
  std::optional<Blast> blast_;
  float time_ = 0;  // real seconds for which the game has run
  bool wasMoving_ = false;
};

}  // namespace corvantis
