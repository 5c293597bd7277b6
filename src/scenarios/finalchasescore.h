// How the campaign's last chase stands. Its event begins it anew; an objective reads it when the duty is over.
#pragma once
#include <optional>

#include "engine/base/event.h"
#include "engine/base/math.h"

namespace corvantis {

class Scene;

class FinalChaseScore final : public engine::Subscriber {
 public:
  void Begin(engine::Vector3 wayOut);
  bool IsPresidentDead() const { return isPresidentDead_; }
  // All who fled from a scene were stopped.
  bool AreRunAwaysSolved() const { return openRunAways_ == 0; }

 private:
  void OnSceneAdded(Scene& scene);
  void OnSceneEnded(Scene& scene);
  void PresidentDied();

  std::optional<engine::Vector3> moveTo_;
  int openRunAways_ = 0;
  bool isPresidentDead_ = false;
};

}  // namespace corvantis
