#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"

namespace corvantis {

class Scene;
class Squad;
class Unit;

// What happens when units are sent to a scene.
class ISceneInteraction {
 public:
  using Units = std::vector<engine::Ref<Unit>>;
  virtual ~ISceneInteraction() = default;

  // The player sends these, `queued` behind what they are doing. Who can't follow says so. Returns whether anybody
  // follows.
  virtual bool InteractBySquads(Scene& scene, const Units& units, bool queued) = 0;
  // A hired dispatcher of this name sends one to solve the scene, or to wait there for the others. Returns whether it
  // is accepted.
  virtual bool InteractAsDispatcher(Scene&, Unit&, const std::string& /*dispatcherName*/) { return false; }
  virtual bool InteractAsDispatcherSendTogheter(Scene&, Unit&, const std::string& /*dispatcherName*/) { return false; }

  // The text that says why a squad from outside would be called there for nothing; empty if it could help.
  virtual std::string_view WhyUseless(const Scene&, const Squad&) const { return {}; }

  // Units neither look for an unsolvable scene nor take a task for it.
  virtual bool IsSolvable() const { return true; }
};

}  // namespace corvantis
