// How many units of each service there are, as icons with figures:
//   <include layout="UnitCounters" name="units"/>
#pragma once
#include "catalogue/objecttype.h"
#include "engine/scene/component.h"

namespace corvantis {

class District;
class Scene;

struct UnitCounts {
  int police = 0, medical = 0, fire = 0;  // at scenes soldiers count as police
  bool isPlanned = false;                 // a unit will go there after what it does now

  static UnitCounts In(const District& district);
  // Those on their way, and those on site, also where they wait for the caller to finish.
  void AddUnitsOf(const Scene& scene);
  bool IsEmpty() const { return police + medical + fire == 0; }

 private:
  void Add(ObjectType type, int count);
};

class UnitCounters final : public engine::Component {
 public:
  static constexpr const char* typeName = "UnitCounters";
  static void Describe(engine::Members<UnitCounters>& members);

  void Show(const UnitCounts& counts);

 private:
  bool showsZero_ = false;  // otherwise a service without units is left out
  engine::Ref<engine::SceneObject> police_, medical_, fire_, noUnits_;
};

}  // namespace corvantis
