/*
 * Tells the engine which names the fields of a story module's scheduled entries go by. The quoted
 * names are the data's side, so a member can be renamed without touching them, but a changed name
 * no longer matches existing data.
 */
#include "story/dutyspecifications.h"

#include "engine/base/type.h"

namespace corvantis {

void EventParam::Describe(engine::Members<EventParam>& m) {
  using C = EventParam;
  m("name", &C::name)("value", &C::value)("x", &C::x)("y", &C::y);
}

void EventParams::Describe(engine::Members<EventParams>& m) {
  m("data", &EventParams::data).Xml("param").XmlFlat();
  m("answers", &EventParams::answers).Xml("answer").XmlFlat();
}

void DutyObjectSpecification::Describe(engine::Members<DutyObjectSpecification>& m) {
  using C = DutyObjectSpecification;
  m("id", &C::id)("dutyDays", &C::dutyDays)("order", &C::order)("timeToStart", &C::timeToStart);
  // The name for XML differs from the field's own.
  m("parameters", &C::parameters).Xml("params");
}

void DutyScriptSpecification::Describe(engine::Members<DutyScriptSpecification>& m) {
  using C = DutyScriptSpecification;
  // The base brings in id, days, order, start time and parameters, so only the script's own fields
  // follow.
  m.Base<DutyObjectSpecification>()("expr", &C::expr)("mode", &C::mode);
}

void DutyWeatherSpecification::Describe(engine::Members<DutyWeatherSpecification>& m) {
  using C = DutyWeatherSpecification;
  // Weather has no base to share, so it lists its days and order itself.
  m("dutyDays", &C::dutyDays)("order", &C::order)("scriptedWeather", &C::scriptedWeather);
}

void TimeOfDaySpecification::Describe(engine::Members<TimeOfDaySpecification>& m) {
  m("isNight", &TimeOfDaySpecification::isNight)("dutyDays", &TimeOfDaySpecification::dutyDays);
}

}  // namespace corvantis
