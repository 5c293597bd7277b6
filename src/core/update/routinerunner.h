// Runs the routines of code that has no object of its own: RoutineRunner::instance->StartRoutine(…).
// They end with its scene.
#pragma once
#include "core/update/scenesingleton.h"

namespace corvantis {

class RoutineRunner final : public SceneSingleton<RoutineRunner> {};

}  // namespace corvantis
