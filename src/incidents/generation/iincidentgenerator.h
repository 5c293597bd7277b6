#pragma once
#include <memory>
#include <string_view>

namespace corvantis {

class IncidentInstance;

// Chooses what happens, and where. The incidents are built but not yet on the map; null where none can be.
class IIncidentGenerator {
 public:
  virtual ~IIncidentGenerator() = default;

  virtual std::shared_ptr<IncidentInstance> NewRandomIncident() = 0;
  virtual std::shared_ptr<IncidentInstance> NewIncidentByID(std::string_view typeId) = 0;
  // When a duty starts.
  virtual void UpdatePopularity() = 0;
  virtual bool CanSpawnIncident(std::string_view typeId) const = 0;
};

}  // namespace corvantis
