#pragma once
#include <string>

namespace corvantis {

class Scene;
class Unit;

// What happens when units are sent to a scene. Each answers whether the order was accepted.
class ISceneInteraction {
 public:
  virtual ~ISceneInteraction() = default;

  // The player sends the selected units; `queued` behind what they are doing.
  virtual bool InteractBySquads(Scene& scene, bool queued) = 0;
  // A hired dispatcher of this name sends one to solve the scene, or to wait there for the others.
  virtual bool InteractAsDispatcher(Scene&, Unit&, const std::string& /*dispatcherName*/) { return false; }
  virtual bool InteractAsDispatcherSendTogheter(Scene&, Unit&, const std::string& /*dispatcherName*/) { return false; }

  // Units don't look for a scene that isn't, and take no task for it.
  virtual bool IsSolvable() const { return true; }
};

}  // namespace corvantis
