// How the fire of a scene becomes the city's, once the career has unlocked that.
#pragma once

namespace corvantis {

class IncidentFireWork;
class Scene;

namespace AreaFire {

// Only where there is enough to burn, and not in frost.
void StartFrom(Scene& scene);
// Of one that was left to itself; the larger, the likelier.
bool GetsOutOfHand(const IncidentFireWork& fire);

}  // namespace AreaFire
}  // namespace corvantis
