/*
 * Chooses a sender for a mail that an incident gives reason for, and makes the mail. The id
 * decides whether a visitor of the scene, the member who resolved it, a relative of the person or
 * the person writes. Without a fitting sender there is no mail, so callers must expect an empty
 * result.
 */
#include "mails/incidentmails.h"

#include "core/collections/random.h"
#include "mails/maildata.h"
#include "mails/mailgenerator.h"
#include "mails/mails.h"
#include "mails/senders.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis::Mails::Incidents {
namespace {

OptionalMail FromVisitor(const std::string& id, const Source& scene) {
  auto ownSquads = scene.visitors;
  // Erases from a copy, so the scene keeps its full list. The emptiness test must follow, before a
  // squad is drawn.
  std::erase_if(ownSquads, [](const auto& squad) { return squad->reinforcements; });
  if (ownSquads.empty()) return std::nullopt;
  const auto sender =
      Senders::RandomPerson(RandomElement(ownSquads)->members, [](const TeamMember& member) { return member.isHuman; });
  return sender ? MailGenerator::NewMailToSend(id, {.sender = sender, .title = scene.sceneName}) : std::nullopt;
}

OptionalMail FromOwnMember(const std::string& id, const TeamMember* member) {
  if (!member || !member->isHuman) return std::nullopt;
  const auto squad = member->assignedSquad.lock();
  // Only membership in a reinforcement squad rules a member out; one without a squad still writes.
  return squad && squad->reinforcements ? std::nullopt : From(id, member->appearance);
}

}  // namespace

OptionalMail MailById(const std::string& id, const Source& source) {
  if (id == "mail_ignore") return FromVisitor(id, source);
  if (id == "mail_threats") return FromOwnMember(id, source.resolvedBy.get());
  // The two ids above don't need a person, so they have to be handled before this test.
  if (!source.person) return std::nullopt;
  if (id == "mail_mother") return From(id, Senders::NewRelative(*source.person, Age::ADULT, Sex::FEMALE));
  if (id == "mail_foundold") return From(id, Senders::NewRelative(*source.person, Age::CHILD, Sex::FEMALE));
  return From(id, source.person);
}

OptionalMail DeathIncident(const Source& scene) { return FromVisitor("mail_deathincident", scene); }

}  // namespace corvantis::Mails::Incidents
