// Makes the reinforcements of a duty. They belong to no list of the level.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "catalogue/membertype.h"

namespace corvantis {

class PredefinedSquad;
class Squad;
class TeamMember;
enum class ObjectType;

class SquadFactory {
 public:
  // With the crew that the player was shown; without one, with a new one.
  std::shared_ptr<Squad> CreateReinforcement(const PredefinedSquad& offer,
                                             std::vector<std::shared_ptr<TeamMember>> crew = {});
  // When a duty starts.
  void ResetCounter() { reinforcementCount_ = 0; }

  // With a new vehicle of this type, and a member of its service in each seat.
  static std::shared_ptr<Squad> RandomizeSquad(const std::string& vehicleId, std::string squadId,
                                               bool reinforcements = true);
  // Who sits in the vehicles of this service.
  static MemberType CrewOf(ObjectType service);
  // An empty id leaves it its default gear.
  static std::shared_ptr<TeamMember> RandomizeTeamMember(MemberType type, const std::string& gearTypeId);

 private:
  int reinforcementCount_ = 0;
};

}  // namespace corvantis
