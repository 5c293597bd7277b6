#pragma once
#include <limits>
#include <map>
#include <utility>
#include <vector>

#include "engine/base/ref.h"
#include "onsite/stage/stageoutlook.h"
#include "units/radio/radiomessage.h"

namespace corvantis {

class OnsiteScene;
class Unit;
enum class SceneType;

// What the squads on a stage ask for on the radio, so that nobody says it twice. The source begins with a table of all
// requests, each of which goes by its ordinary line.
class OnsiteRadio {
 public:
  explicit OnsiteRadio(const OnsiteScene& stage) : outlook(stage), stage_(stage) {}

  // Names the incident. The bubble of a request stays for as long as the table says.
  static void Tell(Unit& speaker, RadioLine line);
  // NONE where the line is no request.
  static ObjectType ServiceAskedFor(RadioLine line);

  bool IsMissing(RadioLine request) const;
  // Only the first unit that notices a need speaks, and nobody while an urgent call is still being read.
  void NotifyOnce(RadioLine request, const engine::Ref<Unit>& unit);
  // For one without work: asks for the service or the ambulance that no squad here brings.
  void CheckMissingServices(const engine::Ref<Unit>& unit);
  // Another unit that has noticed the same need asks again, if it is still there. Urgently, any other does.
  void UnitLeft(const engine::Ref<Unit>& unit);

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
  void Ask(RadioLine line, const engine::Ref<Unit>& unit);

  static constexpr double NEVER = std::numeric_limits<double>::lowest();
  std::map<RadioLine, std::vector<engine::Ref<Unit>>> noticedBy_;
  std::pair<const Unit*, RadioLine> urgentCall_;  // the last, and by whom
  // In real seconds.
  double urgentCallAt_ = NEVER, toldCantLeaveAt_ = NEVER, calledForBackUpAt_ = 0, fireShrankAt_ = 0;
  const OnsiteScene& stage_;
};

}  // namespace corvantis
