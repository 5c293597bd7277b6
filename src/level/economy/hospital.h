// Members who go down on a duty, and their way back.
#pragma once
#include <memory>

namespace corvantis {

class Squad;
class TeamMember;

namespace LevelDataHelper {

// The member leaves its squad for hospital, or has died if it has no health left. Each scene of a duty has its own
// number.
void TeamMemberInjured(std::shared_ptr<TeamMember> member, int onsiteScene);
// A member who lay injured at the scene has died there. The squad is the one it was in, or null.
void TeamMemberDied(std::shared_ptr<TeamMember> member, Squad* squad, int onsiteScene);
// Once a duty, after the costs were paid.
void HealMembers();
void UpdateInjuredMembersList();

}  // namespace LevelDataHelper
}  // namespace corvantis
