#pragma once
#include <limits>
#include <map>
#include <utility>
#include <vector>

#include "onsite/stage/stageoutlook.h"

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

  explicit OnsiteRadio(const OnsiteScene& stage) : outlook(stage), stage_(stage) {}

  // Names the incident. The bubble of a request stays for as long as the stage has the need.
  static void Tell(Unit& speaker, RadioLine line);

  // No squad that stands here serves it.
  bool IsMissing(Need need) const;
  // Only the first squad that notices a need speaks, and nobody while an urgent call is still being read.
  void NotifyOnce(Need need, SquadObject& squad);
  // For one without work: asks for the service or the ambulance that no squad here brings.
  void CheckMissingServices(SquadObject& squad);
  // He gives first aid to somebody who may die under his hands.
  void CheckDoctor(const IncidentInjured& patient, const TeamMemberObject& helper);
  // Another squad that has noticed the same need asks again, if it is still there. Urgently, any other does.
  void SquadLeft(const SquadObject& squad);

  void SceneTypeChanged(SceneType oldType, SceneType newType);
  void TellCantLeaveInjured(Unit& speaker);
  // In each frame. While those who are here and coming won't be done in time, one of the player's crews calls urgently
  // again and again; otherwise once for firefighters where only they can help and none are coming.
  void Update();
  // A growing fire makes them call for back-up in the same way, unless it has lately shrunk.
  void FireGrows();
  void FireShrinks();

  const StageOutlook outlook;

 private:
  bool MayAskForOthers() const;

  static constexpr double NEVER = std::numeric_limits<double>::lowest();
  std::map<Need, std::vector<SquadObject*>> noticedBy_;
  std::pair<const SquadObject*, RadioLine> urgentCall_;  // the last, and by whom
  // In real seconds.
  double urgentCallAt_ = NEVER, toldCantLeaveAt_ = NEVER, calledForBackUpAt_ = 0, fireShrankAt_ = 0;
  const OnsiteScene& stage_;
};

}  // namespace corvantis
