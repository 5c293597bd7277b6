// What the mark of a facility, its cursor and its line in the shop share.
#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

struct FacilityLabelTemplate;

// In the element "icon" below the object.
void ShowFacilityIcon(engine::SceneObject& object, const FacilityLabelTemplate& kind);
// Sizes the disc "highlight" below a pinned mark to the range, at the camera's height of now.
void FitFacilityRange(engine::SceneObject& mark, const FacilityLabelTemplate& kind);

}  // namespace corvantis
