// People who were brought from a scene. They count also when its incident has long left the map.
#pragma once

namespace corvantis {

class IncidentScene;
class Squad;

void TransportedToHospital(IncidentScene& scene, int people);
void TransportedToJail(IncidentScene& scene, int people);
// At a hospital or a jail: all who are aboard count for the scenes that they come from.
void DeliverPassengers(Squad& squad);

}  // namespace corvantis
