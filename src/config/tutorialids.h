// The ids are stored in the player's settings, and begin the names of a tutorial's texts and voices.
#pragma once

namespace corvantis {

inline constexpr const char* TUTORIAL_V2_FIRST_DUTY = "tutorial_duty";
inline constexpr const char* TUTORIAL_V2_NEW_INCIDENT = "tutorial_v2_new_incident";
inline constexpr const char* TUTORIAL_V2_INCIDENT_PANEL = "tutorial_v2_incident_panel";
inline constexpr const char* TUTORIAL_V2_UNIT_SELECTED = "tutorial_v2_unit_selected";
inline constexpr const char* TUTORIAL_V2_ONSITE = "tutorial_v2_onsite";
inline constexpr const char* TUTORIAL_V2_NEW_CALL = "tutorial_v2_new_call";
inline constexpr const char* TUTORIAL_V2_END_CALL = "tutorial_v2_end_call";
inline constexpr const char* TUTORIAL_V2_DUTY_REPUTATION = "tutorial_v2_duty_reputation";
inline constexpr const char* TUTORIAL_V2_SPEED_MENU = "tutorial_speed_menu";
inline constexpr const char* TUTORIAL_V2_STATIONS = "tutotial_v2_stations";
inline constexpr const char* TUTORIAL_V2_RADIO = "tutorial_v2_radio";
inline constexpr const char* TUTORIAL_V2_REINFORCEMENTS = "tutorial_v2_reinforcements";
inline constexpr const char* TUTORIAL_V2_SELECT_SEARCH = "tutorial_v2_select_search";
inline constexpr const char* TUTORIAL_V2_FIRE_START = "tutorial_v2_fire_start";
inline constexpr const char* TUTORIAL_V2_SHOOTOUT_START = "tutorial_v2_shootout_start";
inline constexpr const char* TUTORIAL_V2_SHOOTOUT_HELP = "tutorial_v2_shootout_help";
inline constexpr const char* TUTORIAL_V2_VIP = "tutorial_v2_vip";

inline constexpr const char* TUTORIAL_V2_END_DUTY = "tutorial_v2_end_duty";
inline constexpr const char* TUTORIAL_V2_ADD_DISTRICT_CAMPAIGN = "tutorial_v2_add_district_campaign";
inline constexpr const char* TUTORIAL_V2_ADD_DISTRICT_FREEGAME = "tutorial_v2_add_district_freegame";
inline constexpr const char* TUTORIAL_V2_MANAGEMENT = "tutorial_v2_management";
inline constexpr const char* TUTORIAL_V2_DISPATCHER_ASSIGN = "tutorial_v2_dispatcher_assign";
inline constexpr const char* TUTORIAL_V2_CREATE_UNIT = "tutorial_v2_create_unit";
inline constexpr const char* TUTORIAL_V2_DEPLOY_TIP = "tutorial_v2_deploy_tip";
inline constexpr const char* TUTORIAL_V2_MGMT_MISSIONS = "tutorial_v2_mgmt_missions";
inline constexpr const char* TUTORIAL_V2_MGMT_MAILS = "tutorial_v2_mgmt_mails";
inline constexpr const char* TUTORIAL_V2_MGMT_WEATHER = "tutorial_v2_mgmt_weather";
inline constexpr const char* TUTORIAL_V2_MGMT_STATS = "tutorial_v2_mgmt_stats";
inline constexpr const char* TUTORIAL_V2_MGMT_DISTRICTS = "tutorial_v2_mgmt_districts";
inline constexpr const char* TUTORIAL_V2_MGMT_FACILITIES = "tutorial_v2_mgmt_facilities";

}  // namespace corvantis
