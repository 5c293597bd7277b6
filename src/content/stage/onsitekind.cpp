#include "content/stage/onsitekind.h"

#include <algorithm>

#include "engine/base/enumtable.h"
#include "level/stats/statistics.h"

namespace corvantis {
namespace {

using enum OnsiteItemType;
using Kind = OnsiteKind;
using Gear = EquipmentBonus;
using Vehicle = VehicleBonus;
constexpr SceneType POLICE = SceneType::POLICE, MEDICS = SceneType::MEDICAL, FIREMEN = SceneType::FIRE;
constexpr bool SKILLED = true;
constexpr int ANY_NUMBER = 100;

// clang-format off
constexpr engine::EnumTable<ONSITE_SEARCH, OnsiteKind> KINDS = {{
    {.type = NOT_SET, .workLimit = ANY_NUMBER},
    {.type = SUSPECT_FIGHTING, .group = Kind::SUSPECT, .needs = POLICE, .workLimit = ANY_NUMBER,
     .equipmentBonus = Gear::CRIMINAL,
     .police = {12, 0.5f, SKILLED}, .medical = {0, 1}, .doctor = {0, 1}, .fire = {0, 1}, .dog = {12, 0}},
    {.type = SUSPECT_IN_CHAINS, .group = Kind::SUSPECT, .needs = POLICE, .workLimit = 1,
     .equipmentBonus = Gear::CRIMINAL, .police = {6, 1}},
    {.type = SUSPECT_IN_TRANSPORT, .workLimit = 1, .equipmentBonus = Gear::CRIMINAL},
    {.type = SUSPECT, .group = Kind::SUSPECT, .needs = POLICE, .equipmentBonus = Gear::CRIMINAL, .police = {7, 1}},
    {.type = INJURED, .group = Kind::INJURED, .needs = MEDICS,
     .equipmentBonus = Gear::INJURED, .vehicleBonus = Vehicle::INJURED,
     .police = {5, 0.2f}, .medical = {10, 1, SKILLED}, .doctor = {10, 1, SKILLED}, .fire = {3, 0.3f}},
    {.type = INJURED_HEAVY, .group = Kind::INJURED, .needs = MEDICS,
     .equipmentBonus = Gear::INJURED, .vehicleBonus = Vehicle::INJURED,
     .police = {8, 0.1f}, .medical = {15, 1, SKILLED}, .doctor = {15, 1, SKILLED}, .fire = {12, 0.1f}},
    {.type = INJURED_UNSTABLE, .group = Kind::INJURED, .needs = MEDICS,
     .equipmentBonus = Gear::INJURED, .vehicleBonus = Vehicle::INJURED,
     .police = {11, 0.1f}, .medical = {20, 1, SKILLED}, .doctor = {20, 2, SKILLED}, .fire = {16, 0.1f}},
    {.type = DYING, .equipmentBonus = Gear::DYING, .vehicleBonus = Vehicle::DYING,
     .police = {11, 0.1f}, .medical = {20, 0.25f}, .doctor = {20, 1, SKILLED}, .fire = {16, 0.15f}},
    {.type = INJURED_TO_HOSPITAL, .group = Kind::INJURED, .needs = MEDICS, .workLimit = 1,
     .equipmentBonus = Gear::INJURED, .vehicleBonus = Vehicle::INJURED, .medical = {9, 10}, .doctor = {9, 10}},
    {.type = INJURED_IN_TRANSPORT, .workLimit = 1},
    {.type = FIRE, .group = Kind::WORK, .needs = FIREMEN, .workLimit = 6, .bar = {{WorkType::FIRE, "fire", "fire"}},
     .equipmentBonus = Gear::FIRE, .vehicleBonus = Vehicle::FIRE, .solvedCount = &Statistics::firesSolvedCount,
     .fire = {25, 1.5f, SKILLED}},
    {.type = TECH, .group = Kind::WORK, .needs = FIREMEN, .workLimit = 6, .bar = {{WorkType::TECH, "wrench", "fire"}},
     .equipmentBonus = Gear::TECH, .vehicleBonus = Vehicle::TECH, .solvedCount = &Statistics::techworksSolvedCount,
     .police = {3, 0.5f}, .medical = {2, 0.2f}, .doctor = {2, 0.2f}, .fire = {15, 1.5f, SKILLED}},
    {.type = DEAD, .needs = POLICE | MEDICS, .bar = {{WorkType::DEAD, "heart-broken", "medical"}},
     .police = {1, 1}, .medical = {3, 1}, .doctor = {3, 1}},
    {.type = SEARCH, .group = Kind::WORK, .workLimit = 6, .bar = {{WorkType::SEARCH, "magnify", "text"}},
     .equipmentBonus = Gear::SEARCH, .vehicleBonus = Vehicle::SEARCH,
     .police = {4, 0.75f}, .medical = {1, 0.5f}, .doctor = {1, 0.5f}, .fire = {10, 1}, .dog = {10, 1.5f}},
    {.type = WORK_POLICE, .group = Kind::WORK, .needs = POLICE, .workLimit = 4,
     .bar = {{WorkType::POLICE, "clipboard-text", "police"}}, .police = {10, 1}},
    {.type = WORK_MEDICAL, .group = Kind::WORK, .needs = MEDICS, .workLimit = 4,
     .bar = {{WorkType::MEDICAL, "needle", "medical"}}, .vehicleBonus = Vehicle::INJURED,
     .medical = {10, 1, SKILLED}, .doctor = {10, 1, SKILLED}},
    {.type = WAYPOINT, .workLimit = ANY_NUMBER},
    {.type = BOMB, .group = Kind::WORK, .needs = POLICE, .bar = {{WorkType::BOMB, "timer", "police"}},
     .equipmentBonus = Gear::BOMB, .police = {9, 0.1f}, .robot = {10, 5}},
    {.type = TALL, .vehicleBonus = Vehicle::TALL},
    {.type = ONSITE_SEARCH, .group = Kind::WORK, .workLimit = 6,
     .bar = {{WorkType::ONSITE_SEARCH, "magnify", "text"}},
     .equipmentBonus = Gear::SEARCH, .vehicleBonus = Vehicle::SEARCH,
     .police = {4, 0.75f}, .medical = {1, 0.5f}, .doctor = {1, 0.5f}, .fire = {10, 1}, .dog = {10, 1.5f}},
}};
// clang-format on
static_assert(std::ranges::all_of(KINDS, [](const Kind& kind) { return &KINDS[kind.type] == &kind; }));

}  // namespace

const OnsiteKind& OnsiteKind::Of(OnsiteItemType type) { return KINDS[type]; }

const OnsiteKind* OnsiteKind::WithBar(WorkType type) {
  const auto found = std::ranges::find_if(KINDS, [=](const Kind& kind) { return kind.bar && kind.bar->type == type; });
  return found == KINDS.end() ? nullptr : found;
}

}  // namespace corvantis
