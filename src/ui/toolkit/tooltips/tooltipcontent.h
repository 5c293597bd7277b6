#pragma once
#include <memory>
#include <string>
#include <vector>

#include "catalogue/skill.h"

namespace corvantis {

class PersonDetails;
class TeamMember;

// What a tooltip shows; what is empty is left out. Texts may be keys. They stand in ink on paper: give them no colour.
struct TooltipContent {
  std::string title, text;
  std::string status;     // below the title: what somebody does, a price
  std::string blockedBy;  // a warning at the end
  std::shared_ptr<PersonDetails> person;
  std::string picture, secondaryPicture;  // by name: a vehicle; the gear that somebody wears
  std::vector<Skill> skills;
  std::vector<std::shared_ptr<TeamMember>> teamMembers;
  std::vector<std::shared_ptr<PersonDetails>> transported;

  bool IsEmpty() const { return title.empty() && text.empty() && blockedBy.empty() && skills.empty(); }
};

}  // namespace corvantis
