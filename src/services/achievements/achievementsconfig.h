#pragma once
#include <string_view>

namespace corvantis {

struct AchievementID {
  std::string_view name;
  int maxValue = 0;            // of one that is counted up to; 0: it is simply unlocked
  std::string_view id = name;  // unless a games service has issued one
};

namespace AchievementsConfig {

inline constexpr AchievementID allAchievements[] = {
    {"achiv_field"},     {"achiv_heart"},         {"achiv_valor"},         {"achiv_meritorius"},
    {"achiv_community"}, {"achiv_lifesaving"},    {"achiv_driving", 50},   {"achiv_tactical"},
    {"achiv_advanced"},  {"achiv_sacrefice"},     {"achiv_honor"},         {"achiv_smile"},
    {"achiv_meds", 50},  {"achiv_fires", 50},     {"achiv_intern"},        {"achiv_fast"},
    {"achiv_heroism"},   {"achiv_memorial"},      {"achiv_bravery"},       {"achiv_lead"},
    {"achiv_emmerit"},   {"achiv_envmerit", 50},  {"achiv_virtuti", 50},   {"achiv_local"},
    {"achiv_form", 10},  {"achiv_sc_blizzard"},   {"achiv_sc_earthquake"}, {"achiv_sc_frankenstorm"},
    {"achiv_sc_heat"},   {"achiv_sc_planecrash"}, {"achiv_sc_shootout"},   {"achiv_sc_summit"}};

// By name or id; null where there is none.
constexpr const AchievementID* GetById(std::string_view achivId) {
  for (const AchievementID& achievement : allAchievements)
    if (achievement.name == achivId || achievement.id == achivId) return &achievement;
  return nullptr;
}

// For code: a name that the table lacks doesn't compile.
consteval AchievementID Named(std::string_view name) { return *GetById(name); }

}  // namespace AchievementsConfig
}  // namespace corvantis
