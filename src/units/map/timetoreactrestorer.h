#pragma once
#include <vector>

#include "engine/base/ref.h"

namespace corvantis {

class GameManager;
class Scene;
class Unit;

// A unit that passes a scene gives the player the full time to react again, and reports what it has seen.
class IncidentTimeToReactRestorer {
 public:
  static constexpr float REACH = 0.15f;  // world units

  // Each frame of a duty.
  void Update(const GameManager& game);

 private:
  struct Contact {
    engine::Ref<Scene> scene;
    engine::Ref<Unit> unit;
    bool operator==(const Contact&) const = default;
  };
  static std::vector<Contact> FindContacts(const GameManager& game);
  static void PassBy(Scene& scene, Unit& unit);

  std::vector<Contact> contacts_;  // of the last frame: only coming near counts, not staying
};

}  // namespace corvantis
