// How the fire of a scene becomes the city's, once the career has unlocked that, and what it then costs.
#pragma once

namespace corvantis {

class Scene;

namespace AreaFire {

// Only where there is enough to burn, and not in frost.
void StartFrom(Scene& scene);
// The larger the fires that were left to themselves, the likelier.
void MayStartFromAbandoned(Scene& scene);
// The city fire has reached it.
bool Engulfs(const Scene& scene);
// For a scene of the city fire, at its end.
void ReportDamage(Scene& scene);

}  // namespace AreaFire
}  // namespace corvantis
