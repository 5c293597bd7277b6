#pragma once
#include <limits>
#include <map>
#include <vector>

namespace corvantis {

class IncidentInjured;
class OnsiteItemObject;
class OnsiteScene;
class SquadObject;
class TeamMemberObject;
class Unit;
enum class ObjectType;
enum class SceneType;

// What the squads on a stage ask for on the radio, so that nobody says it twice, nor asks for who is on the way.
class OnsiteRadio {
 public:
  enum class Need { MEDICAL, POLICE, FIRE, POLICE_TRANSPORT, MEDICAL_TRANSPORT, DOCTOR };

  explicit OnsiteRadio(const OnsiteScene& stage) : stage_(stage) {}

  // Somebody who serves it is here, drives in or is on the way.
  bool IsMet(Need need) const;
  bool IsOpen(Need need) const { return !IsMet(need) && IsLeft(need); }
  bool IsComing(ObjectType service) const;
  // Only the first squad that notices a need speaks, and only while it isn't met. Transport is for those who wait to be
  // taken away, or will.
  void NotifyOnce(Need need, SquadObject& squad);
  // For one without work: asks for the service or the ambulance that is missing.
  void CheckMissingServices(SquadObject& squad);
  // For one whose work waits for this: asks for those who can do it.
  void CheckBlocker(const OnsiteItemObject& blocker, SquadObject& squad);
  // He gives first aid to somebody who may die under his hands.
  void CheckDoctor(const IncidentInjured& patient, const TeamMemberObject& helper);
  // The next who noticed a need repeats what this one had asked for, if anybody still waits for it. The last to go
  // doesn't forget a prisoner.
  void SquadLeft(const SquadObject& squad);

  void SceneTypeChanged(SceneType oldType, SceneType newType);
  void TellCantLeaveInjured(Unit& speaker);
  // A growing fire makes them call for back-up now and then, unless it has lately shrunk or an engine has just come.
  void FireGrows();
  void FireIsFought() { fireFoughtAt_ = secondsPlayed_; }
  void TimePasses(float realSeconds) { secondsPlayed_ += realSeconds; }

 private:
  bool IsForMedics(Need need) const;
  bool HasAsked(Need need, double withinSeconds);
  void Ask(Need need, Unit* speaker);
  bool IsLeft(Need need) const;
  bool AsksForServices() const;
  Unit* FirstUnit() const;
  bool AreLeftInChains(const SquadObject& lastSquad) const;

  // Real seconds; all but the last of these stand still in a pause.
  static constexpr double NEVER = std::numeric_limits<double>::lowest();
  double secondsPlayed_ = 0, fireFoughtAt_ = NEVER, toldCantLeaveAt_ = NEVER;

  struct Request {
    std::vector<SquadObject*> noticedBy;
    double askedAt = NEVER;  // last
  };
  std::map<Need, Request> requests_;
  const OnsiteScene& stage_;
};

}  // namespace corvantis
