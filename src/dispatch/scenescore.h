#pragma once
#include "dispatch/dispatcherorder.h"

namespace corvantis {

struct SceneDispatcherInfo;

// How much speaks for sending this unit to this scene. `oldest` is the longest that any scene has waited.
UnitSceneScore ScoreScene(Unit& unit, const SceneDispatcherInfo& info, float oldest);

}  // namespace corvantis
