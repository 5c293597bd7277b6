// Runs the game's own objects once a frame, category by category.
#pragma once
#include <array>
#include <vector>

#include "core/update/iupdatable.h"
#include "core/update/scenesingleton.h"

namespace corvantis {

class UpdateSystem final : public SceneSingleton<UpdateSystem> {
 public:
  // Both take effect at the start of the next frame, and may be called before there is an update system.
  // An object that was added twice runs twice, until it was removed twice.
  static void AddUpdateable(engine::Ref<IUpdatable> unit);
  static void RemoveUpdateable(engine::Ref<IUpdatable> unit);
  // Forgets what was asked for since the last frame.
  static void CleanStatic();

  static inline bool checkLevelDataIsOk = false;  // at the end of every frame

  // What runs, by category.
  const auto& UpdateObjects() const { return updateObjects_; }

  void Update() override;
  void Destroyed() override;

 private:
  struct Entry {
    engine::Ref<IUpdatable> unit;
    const engine::Component* component;  // the same, if it is one

    bool IsGone() const;
  };
  void Add(const engine::Ref<IUpdatable>& unit);
  void Remove(const std::vector<engine::Ref<IUpdatable>>& units);
  static void Run(const std::vector<Entry>& units, UpdateCategory category);

  std::array<std::vector<Entry>, static_cast<size_t>(UpdateCategory::NEVER) + 1> updateObjects_;
};

}  // namespace corvantis
