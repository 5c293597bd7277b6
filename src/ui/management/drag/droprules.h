// A drop does what clicks would do: the functions here select the place, then the dragged card's own button acts. They
// return false, and select nothing, where the thing doesn't belong or the button of that place is locked.
#pragma once
#include <memory>

namespace engine {
class SceneObject;
struct PointerEvent;
}  // namespace engine

namespace corvantis {

class PersonResource;
class Squad;

namespace DropRules {

// The squad on whose card the drop landed; null elsewhere.
std::shared_ptr<Squad> SquadAt(const engine::PointerEvent& drop);

bool AimVehicle(const engine::PointerEvent& drop);
// A member takes another's seat or a free one; a dispatcher a district, in the list or on the map.
bool AimPerson(const engine::PointerEvent& drop, const PersonResource& person);
// The frame of the seat that the member would take.
engine::SceneObject* FrameOfSeat(const engine::PointerEvent& drag, const PersonResource& person);
bool AimGear(const engine::PointerEvent& drop);

}  // namespace DropRules
}  // namespace corvantis
