#include "engine/view/cameraeffect.h"

#include <vector>

#include "engine/view/cameraview.h"

namespace engine {
namespace {

std::vector<CameraEffect*> enabledEffects;

}  // namespace

CameraEffect* CameraEffect::Of(const CameraView& camera) {
  for (CameraEffect* effect : enabledEffects)
    if (effect->camera ? effect->camera.Get() == &camera : &effect->Object() == &camera.Object()) return effect;
  return nullptr;
}

void CameraEffect::Enabled() { enabledEffects.push_back(this); }
void CameraEffect::Disabled() { std::erase(enabledEffects, this); }

}  // namespace engine
