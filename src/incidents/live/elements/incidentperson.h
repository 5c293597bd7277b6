// The people at a scene.
#pragma once
#include "content/people/persondetails.h"
#include "incidents/live/elements/incidentonsiteitem.h"

namespace corvantis {

class Squad;
class TeamMember;

class IncidentPerson : public IncidentOnsiteItem {
 public:
  static constexpr const char* typeName = "IncidentPerson";
  static void Describe(engine::Members<IncidentPerson>& members);

  using IncidentOnsiteItem::IncidentOnsiteItem;

  std::string weapon;  // an equipment type, if any
  float hp = 100;
  PersonDetails::Builder personBuilder = {.age = Age::ADULT};  // for the person's script, before the details are built
  std::shared_ptr<PersonDetails> personDetails;

  virtual void BuildPersonDetails();
  // An incident's mail with this person as its sender.
  bool SendMail(const std::string& mailId) const;

 private:
  bool HasNamesake() const;
};

class IncidentSuspect final : public IncidentPerson {
 public:
  static constexpr const char* typeName = "IncidentSuspect";
  static void Describe(engine::Members<IncidentSuspect>& members);

  IncidentSuspect() : IncidentPerson(OnsiteItemType::SUSPECT) {}

  int bill = 0;              // of the ticket
  float aggressiveness = 0;  // above 0: fights or flees
  bool prison = false;
  std::string faction;
  std::string weaponPossibility;
  float reprimandWork = -1;
  bool isCitizen = false;
  std::shared_ptr<TeamMember> resolvedBy;

  // Somebody who only is there, such as a caller who waits with the patient.
  bool IsBystander() const { return !prison && aggressiveness == 0 && bill == 0 && reprimandWork == 0; }
  bool HasDangerousWeapon() const;
  void BuildPersonDetails() override;
  float GetExperienceGain() const override;
};

class IncidentInjured final : public IncidentPerson {
 public:
  static constexpr const char* typeName = "IncidentInjured";
  static void Describe(engine::Members<IncidentInjured>& members);

  IncidentInjured() : IncidentPerson(OnsiteItemType::INJURED) {}

  float hpchange = 0;  // health lost each game second, whatever its sign
  bool needsHospital = false;
  bool survives = false;  // a later part of the story needs them
  float injuryWorkAmount = 0;
  // Where the injured is one of the staff.
  std::shared_ptr<TeamMember> teamMember;
  std::weak_ptr<Squad> squad;

  // The staff take their own injured along.
  bool DiesIfAbandoned() const { return hpchange != 0 && !survives && !teamMember; }
  float GetExperienceGain() const override;
};

class IncidentDead final : public IncidentPerson, public IWork {
 public:
  static constexpr const char* typeName = "IncidentDead";
  static void Describe(engine::Members<IncidentDead>& members);

  IncidentDead();

  float GetExperienceGain() const override;
};

}  // namespace corvantis
