// The mails that incidents give reason for.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "level/mailtosend.h"

namespace corvantis {

class PersonDetails;
class Squad;
class TeamMember;

namespace Mails::Incidents {

// What the mails read of a scene, and of the element of it whose script sends one.
struct Source {
  std::string sceneName;
  std::vector<std::shared_ptr<Squad>> visitors = {};  // that were on site
  std::shared_ptr<PersonDetails> person = {};         // where the element is one
  std::shared_ptr<TeamMember> resolvedBy = {};        // where it is a suspect
};

// Four ids have senders of their own; any other mail comes from the person.
OptionalMail MailById(const std::string& id, const Source& source);
OptionalMail DeathIncident(const Source& scene);

}  // namespace Mails::Incidents
}  // namespace corvantis
