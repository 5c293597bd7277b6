// The people who write mails.
#pragma once
#include <memory>
#include <vector>

#include "content/people/persondetails.h"

namespace corvantis {

class TeamMember;

namespace Senders {

using Members = std::vector<std::shared_ptr<TeamMember>>;
using Person = std::shared_ptr<PersonDetails>;

bool IsMan(const TeamMember& member);
bool IsOfficer(const TeamMember& member);  // of the police, and no dog or robot
// Null where no member fits.
std::shared_ptr<TeamMember> RandomMember(const Members& members, bool (*fits)(const TeamMember&));
Person RandomPerson(const Members& members, bool (*fits)(const TeamMember&));
Person NewMan();
// With the other's surname.
Person NewRelative(const PersonDetails& other, Age age, Sex sex, Race race = Race::NONE);

}  // namespace Senders
}  // namespace corvantis
