// What a story module schedules by duty.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "calendar/scriptedweather.h"
#include "engine/base/enumerators.h"
#include "story/dutydays.h"

namespace corvantis {

// One named value with a pair of coordinates, which stay 0 unless given.
struct EventParam {
  static constexpr const char* typeName = "EventParam";
  static void Describe(engine::Members<EventParam>& members);

  std::string name, value;
  float x = 0, y = 0;
};

struct EventParams {
  static constexpr const char* typeName = "EventParams";
  static void Describe(engine::Members<EventParams>& members);

  std::vector<EventParam> data;
  std::vector<EventParam> answers;  // to the questions of the event's call
};

// A mail, an incident, a call or an event.
struct DutyObjectSpecification {
  static constexpr const char* typeName = "DutyObjectSpecification";
  static void Describe(engine::Members<DutyObjectSpecification>& members);

  std::string id;
  // Offset 0 is the duty on which the story starts.
  DutyDays dutyDays;
  int order = 0;          // without effect
  float timeToStart = 0;  // game seconds
  // Empty when the entry has none, which differs from a present but empty set.
  std::optional<EventParams> parameters;
};

enum class ScriptedEventMode { NEXT_DUTY, LOAD_FINISH, MANAGEMENT };
// Repeats the values of the enum above, so a new one has to be added in both places.
ENUMERATORS(ScriptedEventMode, NEXT_DUTY, LOAD_FINISH, MANAGEMENT)

struct DutyScriptSpecification : DutyObjectSpecification {
  static constexpr const char* typeName = "DutyScriptSpecification";
  static void Describe(engine::Members<DutyScriptSpecification>& members);

  std::string expr;
  ScriptedEventMode mode = ScriptedEventMode::NEXT_DUTY;
};

// A story with even one of these counts as making its own weather, so free play doesn't ask
// whether the coming weather suits its first incidents.
struct DutyWeatherSpecification {
  static constexpr const char* typeName = "DutyWeatherSpecification";
  static void Describe(engine::Members<DutyWeatherSpecification>& members);

  // Without days the entry is passed over when the weather of running stories is worked out.
  std::optional<DutyDays> dutyDays;
  int order = 0;  // without effect
  ScriptedWeather scriptedWeather;
};

// Free play starts a story only if these wishes can be met.
struct TimeOfDaySpecification {
  static constexpr const char* typeName = "TimeOfDaySpecification";
  static void Describe(engine::Members<TimeOfDaySpecification>& members);

  bool isNight = false;
  // Listed days are checked one by one ahead of the start; "*" is checked for the first duty
  // alone.
  DutyDays dutyDays;
};

}  // namespace corvantis
