// Squads that the player calls in from outside during a duty. They are paid at once and set out a moment later.
#pragma once
#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/base/math.h"
#include "staff/squadfactory.h"

namespace corvantis {

class PredefinedSquad;
class Scene;
class TeamMember;

class Reinforcements final : public SceneSingleton<Reinforcements> {
 public:
  using Crew = std::vector<std::shared_ptr<TeamMember>>;
  struct Call {
    std::shared_ptr<PredefinedSquad> offer;
    engine::Vector3 target;
    engine::Ref<Scene> scene = {};  // at the target, if they are sent to one
  };

  // The crew that the next call of this offer brings. It is drawn beforehand, so that the player sees who will come.
  const Crew& NextCrew(const PredefinedSquad& offer);
  bool IsGrounded(const PredefinedSquad& offer) const;  // by the weather
  // Pays, and sends the squad. Does nothing outside a duty, or without the money, and declines where it couldn't help.
  void SpawnReinforcement(Call call) { StartRoutine(CallIn(std::move(call))); }

  SquadFactory& Factory() { return factory_; }

  // Paid for and not yet on the map. The end of the duty cancels them and gives the money back.
  const std::list<Call>& Pending() const { return pending_; }
  engine::Event<> PendingChanged;

 private:
  void InitializeSingleton() override;
  engine::Routine CallIn(Call call);
  void CancelAll();

  SquadFactory factory_;
  std::map<std::string, Crew> nextCrews_;
  std::list<Call> pending_;
};

}  // namespace corvantis
