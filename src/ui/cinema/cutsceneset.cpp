#include "ui/cinema/cutsceneset.h"

#include "engine/scene/world.h"
#include "engine/view/cameraview.h"

namespace corvantis {

// An empty stage: its camera sees nothing of the game.
void BuildCutsceneSet(engine::SceneObject& set, const std::string&, std::shared_ptr<engine::Texture>) {
  engine::World::Current().Create("commandCenterCamera", &set).Add<engine::CameraView>().Lens().layers = 0;
}

}  // namespace corvantis
