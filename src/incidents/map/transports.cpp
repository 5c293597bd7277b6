#include "incidents/map/transports.h"

#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "level/duty.h"
#include "level/stats/statistics.h"
#include "staff/squad.h"

namespace corvantis {
namespace {

using AddInfo = void (Statistics::*)(const IncidentOutcome& incident, const StatisticInfo& info);

void CountTransport(const IncidentScene& scene, AddInfo add, int people) {
  Statistics& statistics = LevelDataHelper::ActiveStatistics();
  const auto instance = scene.incident.lock();
  StatisticInfo brought;
  brought.hospitalized.value = brought.imprisoned.value = people;
  for (const auto& incident : GameManager::instance->incidentList)
    if (incident->incidentInstance == instance) return (statistics.*add)(incident->Outcome(), brought);
  for (const IncidentOutcome& outcome : statistics.incidentsRemovedFromMap)
    if (outcome.instance == instance) return (statistics.*add)(outcome, brought);
}

}  // namespace

void TransportedToHospital(IncidentScene& scene, int people) {
  scene.injuredTransportedToHospital += people;
  CountTransport(scene, &Statistics::AddIncidentHospitalizedInfo, people);
}

void TransportedToJail(IncidentScene& scene, int people) {
  scene.suspectsTransportedToJail += people;
  CountTransport(scene, &Statistics::AddIncidentImprisonedInfo, people);
}

void DeliverPassengers(Squad& squad) {
  std::vector<Passenger> people = squad.DropOffTransported();
  while (!people.empty()) {
    const auto scene = people.front().scene;
    const int count = std::erase_if(people, [&](const Passenger& passenger) { return passenger.scene == scene; });
    (squad.CanArrest() ? TransportedToJail : TransportedToHospital)(*scene, count);
    scene->AddAarFormat(squad.CanArrest() ? "aar_suspect_transported" : "aar_injured_transported", count);
  }
}

}  // namespace corvantis
