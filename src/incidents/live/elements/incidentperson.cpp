/*
 * Gives the people at a scene their details, script members, mails and experience. A suspect first
 * adjusts the builder, then the shared step builds the details and draws again while someone else
 * in the scene has the same full name. The scene must therefore be set beforehand, or no namesake
 * is found.
 */
#include "incidents/live/elements/incidentperson.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "engine/base/chance.h"
#include "incidents/live/incidentscene.h"
#include "level/mails.h"
#include "mails/incidentmails.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis {

void IncidentPerson::Describe(engine::Members<IncidentPerson>& m) {
  using P = IncidentPerson;
  m.Base<IncidentOnsiteItem>()("weapon", &P::weapon)("hp", &P::hp);
  m("personBuilder", &P::personBuilder);
  m.Property("personDetails", &P::personDetails,
             [](P* person, std::shared_ptr<PersonDetails> details) { person->personDetails = std::move(details); });
  m.Function("SendMail", &P::SendMail, engine::CALLABLE);
}

// Of a family, whose surname is the same, nobody else bears the same first name.
void IncidentPerson::BuildPersonDetails() {
  // The first build counts, so at most 19 more follow; after that a shared name is accepted. A
  // name fixed in the builder is never redrawn.
  constexpr int MOST_DRAWS = 20;
  personDetails = personBuilder.Build();
  for (int draw = 1; draw < MOST_DRAWS && personBuilder.name.empty() && HasNamesake(); ++draw)
    personDetails = personBuilder.Build();
}

bool IncidentPerson::HasNamesake() const {
  // People whose details aren't built yet are passed over, so whoever is built later gives way.
  // This person's own details must already exist.
  const auto scene = myScene.lock();
  return scene && std::ranges::any_of(scene->ItemsOf<IncidentPerson>(), [&](const auto& other) {
           return other.get() != this && other->personDetails &&
                  other->personDetails->fullName == personDetails->fullName;
         });
}

bool IncidentPerson::SendMail(const std::string& mailId) const {
  // A person whose scene is gone can still send mail: the source then holds just the person and,
  // for a suspect, who resolved it.
  const auto scene = myScene.lock();
  Mails::Incidents::Source source = scene ? scene->AsMailSource() : Mails::Incidents::Source();
  source.person = personDetails;
  if (const auto* suspect = dynamic_cast<const IncidentSuspect*>(this)) source.resolvedBy = suspect->resolvedBy;
  LevelDataHelper::AddMail(Mails::Incidents::MailById(mailId, source));
  return false;
}

void IncidentSuspect::Describe(engine::Members<IncidentSuspect>& m) {
  using S = IncidentSuspect;
  m.Base<IncidentPerson>()("bill", &S::bill)("aggressiveness", &S::aggressiveness)("prison", &S::prison);
  m("faction", &S::faction)("weaponPossibility", &S::weaponPossibility);
  m("reprimandWork", &S::reprimandWork)("isCitizen", &S::isCitizen)("resolvedBy", &S::resolvedBy);
}
REGISTER_TYPE(IncidentSuspect);

bool IncidentSuspect::HasDangerousWeapon() const {
  // No weapon, or an id that yields no equipment, counts as not dangerous.
  const auto equipment = weapon.empty() ? nullptr : GameContent::instance().GetEquipmentTypeById(weapon);
  return equipment && equipment->isDangers;
}

void IncidentSuspect::BuildPersonDetails() {
  constexpr float CHANCE_TO_LOOK_CRIMINAL = 0.6f;
  // A suspect without aggressiveness skips the draw. The flag is never cleared here, so one set
  // beforehand stays.
  if (aggressiveness > 0 && engine::Chance().Value() < CHANCE_TO_LOOK_CRIMINAL) personBuilder.isCriminal = true;
  // Both changes must precede the base call, which builds the details from the builder as it then
  // stands.
  if (aggressiveness > 0 || prison || !weapon.empty()) personBuilder.maskName = PersonDetails::NO_MASK;
  IncidentPerson::BuildPersonDetails();
}

float IncidentSuspect::GetExperienceGain() const { return Config::instance().devConfig.game->suspectExpGain; }

void IncidentInjured::Describe(engine::Members<IncidentInjured>& m) {
  using I = IncidentInjured;
  m.Base<IncidentPerson>()("hpchange", &I::hpchange)("needsHospital", &I::needsHospital)("survives", &I::survives);
  m("injuryWorkAmount", &I::injuryWorkAmount)("teamMember", &I::teamMember)("squad", &I::squad);
}
REGISTER_TYPE(IncidentInjured);

float IncidentInjured::GetExperienceGain() const { return Config::instance().devConfig.game->injuredExpGain; }

void IncidentDead::Describe(engine::Members<IncidentDead>& m) {
  m.Base<IncidentPerson>()("workAmount", &IncidentDead::workAmount);
}
REGISTER_TYPE(IncidentDead);

IncidentDead::IncidentDead() : IncidentPerson(OnsiteItemType::DEAD) {
  // Drawn once for each body, when it is made, so two bodies in a scene can need different amounts
  // of work.
  workAmount = static_cast<float>(engine::RandomRange(15, 30));
}

float IncidentDead::GetExperienceGain() const { return Config::instance().devConfig.game->deadExpGain; }

}  // namespace corvantis
