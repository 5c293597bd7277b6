// Runs of steps that several scripts have, each with texts of its own.
#pragma once
#include <string>

#include "engine/base/ref.h"
#include "tutorials/generictutorial.h"

namespace corvantis {

// "cutscene1_alpha", "map", "teams" and "wait_incident".
engine::Routine Welcome(GenericTutorial& tutorial);
// The player selects the unit, or another of its service, and sends it. With the classic controls the second option
// ends in "_classic".
engine::Routine SendUnit(GenericTutorial& tutorial, engine::Ref<Unit> unit, engine::Ref<Scene> scene,
                         std::string selectOption, std::string sendOption);
// The camera goes there first.
engine::Routine ShowScene(GenericTutorial& tutorial, std::string option, engine::Ref<Scene> scene, float height);

// For a step about this scene, which may end under it.
GenericTutorial::Condition HasEnded(engine::Ref<Scene> scene);

}  // namespace corvantis
