/*
 * Chooses or builds the people who write mails. The tests for man and officer serve as filters for
 * the random choice among members; the last two functions build a new person at each call.
 */
#include "mails/senders.h"

#include "core/collections/random.h"
#include "staff/teammember.h"

namespace corvantis::Senders {

bool IsMan(const TeamMember& member) {
  // The appearance is checked before its sex is read, so a member without one is no man here.
  return member.isHuman && member.appearance && member.appearance->appearance.sex == Sex::MALE;
}

bool IsOfficer(const TeamMember& member) { return member.isHuman && member.type == ObjectType::POLICE; }

std::shared_ptr<TeamMember> RandomMember(const Members& members, bool (*fits)(const TeamMember&)) {
  // Filters a copy, so the caller's list keeps its members. Their pointers must not be null, as
  // each is dereferenced.
  Members fitting = members;
  std::erase_if(fitting, [=](const auto& member) { return !fits(*member); });
  return RandomElementOrDefault(fitting);
}

Person RandomPerson(const Members& members, bool (*fits)(const TeamMember&)) {
  const auto member = RandomMember(members, fits);
  // Null has two causes: no member fits, or the chosen one has no appearance.
  return member ? member->appearance : nullptr;
}

Person NewMan() { return PersonDetails::Builder{.age = Age::ADULT, .sex = Sex::MALE}.Build(); }

Person NewRelative(const PersonDetails& other, Age age, Sex sex, Race race) {
  return PersonDetails::Builder{.surname = other.surname, .race = race, .age = age, .sex = sex}.Build();
}

}  // namespace corvantis::Senders
