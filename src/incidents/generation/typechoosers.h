// Who chooses the type of a district's next incident.
#pragma once
#include <memory>

#include "engine/base/chance.h"

namespace corvantis {

class IncidentType;
struct DistrictProbabilities;

class IDistrictIncidentGenerator {
 public:
  virtual ~IDistrictIncidentGenerator() = default;

  // Null where nothing can happen.
  virtual std::shared_ptr<const IncidentType> GetNewIncidentType(const DistrictProbabilities& district) = 0;
};

// By popularity.
class WeightedIncidentGenerator final : public IDistrictIncidentGenerator {
 public:
  explicit WeightedIncidentGenerator(engine::SeededRandom rng) : rng_(rng) {}
  std::shared_ptr<const IncidentType> GetNewIncidentType(const DistrictProbabilities& district) override;

 private:
  engine::SeededRandom rng_;
};

// Hardly ever the same type twice in a row, in whichever district.
class DistinctIncidentGenerator final : public IDistrictIncidentGenerator {
 public:
  explicit DistinctIncidentGenerator(std::unique_ptr<IDistrictIncidentGenerator> base) : base_(std::move(base)) {}
  std::shared_ptr<const IncidentType> GetNewIncidentType(const DistrictProbabilities& district) override;

 private:
  std::unique_ptr<IDistrictIncidentGenerator> base_;
  std::shared_ptr<const IncidentType> last_;
};

// With the seed of the settings, or without one a seed by chance.
engine::SeededRandom NewIncidentRandom();

}  // namespace corvantis
