#pragma once
#include <span>
#include <string_view>

#include "engine/base/enumerators.h"

namespace corvantis {

// What is said on the radio. The last four are the hired dispatchers', all others the units'.
enum class RadioLine {
  SPOTTED,
  GO_TO_INCIDENT,
  CHASE_STARTED,
  GO,
  RETURNING_TO_BASE,
  STUCK,
  RESOLVED,
  POLICE_REQ,
  STUCK_IN_SNOW,
  OFFICER_DOWN,
  MED_TRANSPORT,
  MED_REQ,
  FIREMEN_NEED_BACKUP,
  MED_TRANS_REQ,
  CHOOSE,
  UNABLE,
  TOO_MANY_UNITS_ON_SITE,
  WHY_WE_CAME_HERE,
  ORDER_CANCELLED,
  CALL_ALL_UNITS,
  REINFORCEMENT,
  CHECKED,
  POL_TRANS_REQ,
  ROGER,
  BILL_GIVEN,
  UNDER_FIRE,
  IN_PRISON,
  IN_HOSPITAL,
  OFF_DUTY,
  PATROL_ON_WAY,
  FINISH_SEARCH,
  DOCTOR_NEEDED,
  OUT_OF_WATER,
  CANT_LEAVE_INJURED,
  ATTACKED,
  IMMOBILIZED_BY_WEATHER,
  CUT_OFF_BY_FIRE,
  FETCHING_WATER,
  MANEUVERING,
  HURRY_POLICE,
  HURRY_FIREFIGHTERS,
  HURRY_MEDICS,

  NEED_HELP,
  FIRE_CONTAINED,
  UNIT_LOST,
  SUSPECT_ESCAPED,
};

struct RadioMessage {
  RadioLine line;
  std::string_view id;  // in the keys of its texts and the names of its clips
  int variants = 0;     // of its wording, counted from 0; a dispatcher's line has none

  bool onlyOneSpeaker = false;             // not while somebody is saying the same
  bool tellInRadioWhenDispatcher = false;  // also by a unit that a hired dispatcher commands
  bool useTooltip = true;                  // in a bubble over the speaker
  bool useRadioBar = true;
  bool isUrgent = false;  // something will be lost unless the player sends somebody: it stands out
};

std::span<const RadioMessage> RadioMessages();
const RadioMessage& GetRadioMessage(RadioLine line);

}  // namespace corvantis
