#pragma once
#include <memory>
#include <vector>

#include "devtools/ondemand.h"

namespace corvantis {

class Conversation;
class IncidentInstance;
class Scene;

// Sends four squads of each service to every scene of a call that is being tested.
class CallIncidentSolver final : public OnDemand<CallIncidentSolver> {
 public:
  void Watch(const Conversation& call);

 private:
  void InitializeSingleton() override;
  void OnSceneAdded(Scene& scene);
  static engine::Routine Solve(engine::Ref<Scene> scene);

  std::vector<std::weak_ptr<IncidentInstance>> tested_;
};

}  // namespace corvantis
