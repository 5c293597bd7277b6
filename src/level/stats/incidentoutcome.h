#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class IncidentInstance;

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
  std::shared_ptr<IncidentInstance> instance;  // all of it, for the summary and for late transports
  std::string lastSceneTitle;
  std::optional<engine::Vector3> lastScenePosition;

  // A part of a larger fire, which counts with that.
  bool IsMerged() const { return !scenes.empty() && scenes.front().isMerged; }
};

// What a scene could bring, or what it has brought where that is more.
int ReachableOpinion(int maximum, float earned);

}  // namespace corvantis
