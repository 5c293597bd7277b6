#pragma once
#include <string>

#include "engine/base/enumerators.h"
#include "engine/base/members.h"
#include "level/incidenttagtype.h"

namespace corvantis {

enum class FreegameTier { CONTROL, PRIMARY, SECONDARY, TERTIARY, SIDE_MISSION };
ENUMERATORS(FreegameTier, CONTROL, PRIMARY, SECONDARY, TERTIARY, SIDE_MISSION)

enum class DontAnswerCalls { NO_CHANGES, REMOVE_CALLS, DONT_GENERATE };
ENUMERATORS(DontAnswerCalls, NO_CHANGES, REMOVE_CALLS, DONT_GENERATE)

// When free play may choose a story module.
struct FreegameSpecification {
  static constexpr const char* typeName = "FreegameSpecification";
  static void Describe(engine::Members<FreegameSpecification>& members);

  FreegameTier tier = FreegameTier::CONTROL;  // CONTROL is never chosen
  int SMLevelFloor = 0, SMLevelCeiling = 999;
  IncidentTagType weatherTag = IncidentTagType::None;
  bool lonelySM = false;      // no second one starts beside it
  bool dontReloadSM = false;  // once in a playthrough
  std::string ActiveIf;       // a script
  bool userCanDeactivate = false;
  DontAnswerCalls dontAnswerCalls = DontAnswerCalls::NO_CHANGES;
  bool userHasDeactivated = false;
};

}  // namespace corvantis
