#pragma once
#include <map>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class LogicObject;
class OnsiteItemObject;
class OnsiteScene;
struct StageProp;

// Where the people and works of a stage are shown: clear of each other, of vehicles, wrecks and flames. Only the
// picture makes that room, so that no outcome depends on it.
class StageCrowd {
 public:
  // Every frame. The props are those that are seen; a token's size is in units of the stage.
  void Arrange(const OnsiteScene& stage, const std::vector<StageProp>& props, float tokenSize);
  engine::Vector3 PlaceOf(const LogicObject& one) const;
  // From where it really is.
  engine::Vector3 ShiftOf(const LogicObject& one) const;

 private:
  struct Token;
  struct Obstacle;

  static std::vector<Token> TokensOf(const OnsiteScene& stage);
  static std::vector<Obstacle> ObstaclesOf(const OnsiteScene& stage, const std::vector<StageProp>& props);

  std::map<const LogicObject*, engine::Vector3> shifts_;
};

// Of a fire's flames, in units of the stage.
float FlameRadius(const OnsiteItemObject& fire);

}  // namespace corvantis
