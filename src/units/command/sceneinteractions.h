#pragma once
#include <memory>
#include <vector>

#include "catalogue/objecttype.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "incidents/map/isceneinteraction.h"

namespace corvantis {

class IncidentScene;

// Chooses how the scene takes units, by its data.
std::shared_ptr<ISceneInteraction> InteractionFor(const IncidentScene& scene);

// Of all ordinary scenes: the units drive there and work.
class SolveSceneInteraction final : public ISceneInteraction {
 public:
  bool InteractBySquads(Scene& scene, const Units& units, bool queued) override;
  bool InteractAsDispatcher(Scene& scene, Unit& unit, const std::string& dispatcherName) override;
  bool InteractAsDispatcherSendTogheter(Scene& scene, Unit& unit, const std::string& dispatcherName) override;
  std::string_view WhyUseless(const Scene& scene, const Squad& squad) const override;
};

class NoSolvableSceneInteraction final : public ISceneInteraction {
 public:
  bool InteractBySquads(Scene& scene, const Units& units, bool queued) override;
  std::string_view WhyUseless(const Scene&, const Squad&) const override { return "text.units.nobodyHelps"; }
  bool IsSolvable() const override { return false; }
};

// Sends those who carry water into the city fire. Hired dispatchers leave it to the player.
class BigFireSceneInteraction final : public ISceneInteraction {
 public:
  bool InteractBySquads(Scene& scene, const Units& units, bool queued) override;
  std::string_view WhyUseless(const Scene& scene, const Squad& squad) const override;
};

// Takes the units of one service only, and frees them when the scene ends.
class BackupInteraction final : public ISceneInteraction, public engine::Subscriber {
 public:
  explicit BackupInteraction(ObjectType neededType) : neededType_(neededType) {}
  bool InteractBySquads(Scene& scene, const Units& units, bool queued) override;

 private:
  const ObjectType neededType_;
  std::vector<engine::Ref<Unit>> sent_;
  bool hearsEnd_ = false;
};

}  // namespace corvantis
