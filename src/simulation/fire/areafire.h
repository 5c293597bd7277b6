// How the fire of a scene becomes the city's, once the career has unlocked that, and what it then costs.
#pragma once

namespace corvantis {

class IncidentFireWork;
class Scene;

namespace AreaFire {

// Only where there is enough to burn, and not in frost.
void StartFrom(Scene& scene);
// Of one that was left to itself; the larger, the likelier.
bool GetsOutOfHand(const IncidentFireWork& fire);
// The city fire has reached it.
bool Engulfs(const Scene& scene);
// For a scene of the city fire, at its end.
void ReportDamage(Scene& scene);

}  // namespace AreaFire
}  // namespace corvantis
