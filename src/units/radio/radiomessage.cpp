#include "units/radio/radiomessage.h"

#include <algorithm>
#include <functional>

#include "engine/base/enumtable.h"

namespace corvantis {
namespace {

// Answers to the player and everyday reports. Many units may give them at once.
constexpr RadioMessage Answer(RadioLine line, std::string_view id, int variants) {
  return {.line = line, .id = id, .variants = variants, .onlyOneSpeaker = true};
}
// The same, but not worth a line in the bar.
constexpr RadioMessage Aside(RadioLine line, std::string_view id, int variants) {
  return {.line = line, .id = id, .variants = variants, .onlyOneSpeaker = true, .useRadioBar = false};
}
constexpr RadioMessage Report(RadioLine line, std::string_view id, int variants) {
  return {.line = line, .id = id, .variants = variants};
}
// The player hears of it, whoever commands the unit.
constexpr RadioMessage News(RadioLine line, std::string_view id, int variants, bool onlyOneSpeaker = false) {
  return {line, id, variants, onlyOneSpeaker, true};
}

constexpr RadioMessage Urgent(RadioLine line, std::string_view id, int variants) {
  return {.line = line, .id = id, .variants = variants, .isUrgent = true};
}

constexpr engine::EnumTable<RadioLine::SUSPECT_ESCAPED, RadioMessage> MESSAGES = {{
    Answer(RadioLine::SPOTTED, "spotted", 2),
    Answer(RadioLine::GO_TO_INCIDENT, "goToIncident", 4),
    Answer(RadioLine::CHASE_STARTED, "chase_start", 2),
    Aside(RadioLine::GO, "go", 3),
    Answer(RadioLine::RETURNING_TO_BASE, "rtb", 2),
    News(RadioLine::STUCK, "stuck", 2, true),
    Answer(RadioLine::RESOLVED, "resolved", 4),
    Report(RadioLine::POLICE_REQ, "polreq", 2),
    News(RadioLine::STUCK_IN_SNOW, "stuckInSnow", 2, true),
    News(RadioLine::OFFICER_DOWN, "officerdown", 2),
    Report(RadioLine::MED_TRANSPORT, "medical", 2),
    Report(RadioLine::MED_REQ, "medreq", 2),
    Report(RadioLine::FIREMEN_NEED_BACKUP, "fire", 2),
    Report(RadioLine::MED_TRANS_REQ, "medtranreq", 2),
    Aside(RadioLine::CHOOSE, "choose", 4),
    Answer(RadioLine::UNABLE, "unable", 2),
    Report(RadioLine::TOO_MANY_UNITS_ON_SITE, "toomany", 1),
    Report(RadioLine::WHY_WE_CAME_HERE, "wtf", 2),
    Answer(RadioLine::ORDER_CANCELLED, "cancelled", 2),
    Aside(RadioLine::CALL_ALL_UNITS, "callall", 2),
    News(RadioLine::REINFORCEMENT, "reinforcement", 2),
    Report(RadioLine::CHECKED, "checked", 2),
    Report(RadioLine::POL_TRANS_REQ, "poltransreq", 2),
    {.line = RadioLine::ROGER, .id = "roger", .variants = 2, .useRadioBar = false},
    Report(RadioLine::BILL_GIVEN, "billgiven", 2),
    News(RadioLine::UNDER_FIRE, "underfire", 2),
    Report(RadioLine::IN_PRISON, "inprison", 2),
    Report(RadioLine::IN_HOSPITAL, "inhospital", 2),
    Report(RadioLine::OFF_DUTY, "offduty", 1),
    Aside(RadioLine::PATROL_ON_WAY, "patrolonway", 2),
    Report(RadioLine::FINISH_SEARCH, "finishSearch", 2),
    News(RadioLine::DOCTOR_NEEDED, "doctorNeeded", 2),
    Report(RadioLine::OUT_OF_WATER, "need_water", 2),
    Report(RadioLine::CANT_LEAVE_INJURED, "cant_inj", 2),
    News(RadioLine::ATTACKED, "attacked", 2),
    Answer(RadioLine::IMMOBILIZED_BY_WEATHER, "immobilizedByWeather", 2),
    Answer(RadioLine::CUT_OFF_BY_FIRE, "cut_off", 2),
    Answer(RadioLine::FETCHING_WATER, "fetch_water", 2),
    Answer(RadioLine::MANEUVERING, "maneuvering", 2),
    Urgent(RadioLine::HURRY_POLICE, "hurry_police", 2),
    Urgent(RadioLine::HURRY_FIREFIGHTERS, "hurry_fire", 2),
    Urgent(RadioLine::HURRY_MEDICS, "hurry_medics", 2),

    Report(RadioLine::NEED_HELP, "opneedhelp", 0),
    Report(RadioLine::FIRE_CONTAINED, "fire_cont", 0),
    Report(RadioLine::UNIT_LOST, "unit_lost", 0),
    Report(RadioLine::SUSPECT_ESCAPED, "escape", 0),
}};
static_assert(std::ranges::is_sorted(MESSAGES, std::less_equal(), &RadioMessage::line), "a row is in the wrong place");

}  // namespace

std::span<const RadioMessage> RadioMessages() { return {MESSAGES.begin(), MESSAGES.end()}; }

const RadioMessage& GetRadioMessage(RadioLine line) { return MESSAGES[line]; }

}  // namespace corvantis
