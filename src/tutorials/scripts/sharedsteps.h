// Runs of steps that several scripts have, each with texts of its own.
#pragma once
#include <string>

#include "engine/base/ref.h"
#include "tutorials/generictutorial.h"

namespace corvantis {

// "cutscene1_alpha", "map", "teams" and "wait_incident".
engine::Routine Welcome(GenericTutorial& tutorial);
// The camera goes there first.
engine::Routine ShowScene(GenericTutorial& tutorial, std::string option, engine::Ref<Scene> scene, float height);

// For a step about this scene, which may end under it.
GenericTutorial::Condition HasEnded(engine::Ref<Scene> scene);

}  // namespace corvantis
