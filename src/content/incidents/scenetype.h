#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// Whom a scene needs, as flags.
enum class SceneType { UNKNOWN = 0, POLICE = 1, MEDICAL = 2, FIRE = 4, SCENARIO_EVENT = 8, SEARCH = 16, BIGFIRE = 32 };
ENUMERATORS(SceneType, UNKNOWN, POLICE, MEDICAL, FIRE, SCENARIO_EVENT, SEARCH, BIGFIRE)

constexpr SceneType operator|(SceneType a, SceneType b) { return SceneType(static_cast<int>(a) | static_cast<int>(b)); }
constexpr bool HasAll(SceneType type, SceneType flags) { return (type | flags) == type; }
constexpr SceneType Without(SceneType type, SceneType flags) {
  return SceneType(static_cast<int>(type) & ~static_cast<int>(flags));
}

}  // namespace corvantis
