// People who were brought from a scene. They count also when its incident has long left the map.
#pragma once

namespace corvantis {

class IncidentScene;

void TransportedToHospital(IncidentScene& scene, int people);
void TransportedToJail(IncidentScene& scene, int people);

}  // namespace corvantis
