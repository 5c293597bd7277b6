#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace corvantis {

// What the statistics read of an incident.
struct IncidentOutcome {
  struct Scene {
    bool isActive = true;
    int maximumOpinionEffect = 0;
    float finalOpinionEffect = 0;
    bool isBigFire = false;  // it ended as that and nothing else
    bool isMerged = false;   // into another
  };

  std::string incidentId;
  std::string typeId;
  std::vector<std::string> categories;  // of its type
  int64_t districtId = 0;
  float opinionEffect = 0;
  std::vector<Scene> scenes;
};

}  // namespace corvantis
