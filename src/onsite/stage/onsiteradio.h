#pragma once
#include <limits>
#include <map>
#include <vector>

namespace corvantis {

class IncidentInjured;
class OnsiteScene;
class SquadObject;
class TeamMemberObject;
class Unit;
enum class RadioLine;
enum class SceneType;

// What the squads on a stage ask for on the radio, so that nobody says it twice.
class OnsiteRadio {
 public:
  enum class Need { MEDICAL, POLICE, POLICE_TRANSPORT, MEDICAL_TRANSPORT, DOCTOR, FIRE };

  explicit OnsiteRadio(const OnsiteScene& stage) : stage_(stage) {}

  // Names the incident. The bubble of a request stays for as long as the stage has the need. A late one also stays
  // where that service is here, until more of it is coming.
  static void Tell(Unit& speaker, RadioLine line, bool isLate = false);

  // No squad that stands here serves it.
  bool IsMissing(Need need) const;
  // Only the first squad that notices a need speaks.
  void NotifyOnce(Need need, SquadObject& squad);
  // For one without work: asks for the service or the ambulance that no squad here brings.
  void CheckMissingServices(SquadObject& squad);
  // He gives first aid to somebody who may die under his hands.
  void CheckDoctor(const IncidentInjured& patient, const TeamMemberObject& helper);
  // Another squad that has noticed the same need asks again, if it is still there.
  void SquadLeft(const SquadObject& squad);

  void SceneTypeChanged(SceneType oldType, SceneType newType);
  void TellCantLeaveInjured(Unit& speaker);
  // Its crew calls for others who aren't coming: once where only firefighters can help, and again and again while time
  // runs out, be it that nobody here can help, that they are too slow for a deadline or that somebody is dying.
  void CallForHelp(SquadObject& squad);
  // A growing fire makes them call for back-up in the same way, unless it has lately shrunk.
  void FireGrows();
  void FireShrinks();

 private:
  void TellByFirstUnit(RadioLine line) const;

  static constexpr double NEVER = std::numeric_limits<double>::lowest();
  std::map<Need, std::vector<SquadObject*>> noticedBy_;
  double toldCantLeaveAt_ = NEVER, calledForHelpAt_ = NEVER;  // real seconds, as the next two
  double calledForBackUpAt_ = 0, fireShrankAt_ = 0;
  const OnsiteScene& stage_;
};

}  // namespace corvantis
