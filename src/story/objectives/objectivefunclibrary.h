#pragma once
#include <memory>
#include <string>

#include "script/scriptcontext.h"

namespace corvantis {

class GenericObjective;
class Statistics;

// What the scripts of an objective measure: CheckUnitCount(POLICE). Statistics count from the objective's start.
class ObjectiveFuncLibrary : public ScriptContext {
 public:
  static constexpr const char* typeName = "ObjectiveFuncLibrary";
  static void Describe(engine::Members<ObjectiveFuncLibrary>& members);

  // Without an objective only the active duty counts.
  explicit ObjectiveFuncLibrary(std::weak_ptr<GenericObjective> objective = {}) : objective(std::move(objective)) {}

  std::weak_ptr<GenericObjective> objective;

 private:
  Statistics Duties() const;
  // A member of the statistics, with what it takes.
  template <auto figure, class... Texts>
  float Measure(const Texts&... ids) const;
  float CheckEffectivenessOfIncident(const std::string& id) const;
  float CheckBigFireEffectiveness() const;
  float CheckReputation() const;
  float CheckReputationOfCategory(const std::string& category) const;
  float CheckUnitBoughtType(const std::string& unitType) const;
  float FinalChaseEffectiveness() const;
};

}  // namespace corvantis
