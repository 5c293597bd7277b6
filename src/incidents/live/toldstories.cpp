#include "incidents/live/toldstories.h"

#include <algorithm>

#include "content/incidents/incidenttype.h"
#include "core/collections/random.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "model/level/duty.h"
#include "model/level/leveldatahelper.h"
#include "model/stats/statistics.h"

namespace corvantis {
namespace {

std::string StoryIn(const IncidentType& type, int wording) {
  return type.id + IncidentInstance::TextIn(wording, engine::Format("incident.{0}.description", type.id));
}

std::string StoryOf(const IncidentInstance& incident) { return StoryIn(*incident.type, incident.wording); }

}  // namespace

ToldStories::ToldStories() {
  if (!LevelDataHelper::GetLevelData()) return;
  for (const IncidentOutcome& outcome : LevelDataHelper::ActiveStatistics().incidentsRemovedFromMap)
    if (outcome.instance) stories_.push_back(StoryOf(*outcome.instance));
  if (const GameManager* game = GameManager::instance)
    for (const Incident* incident : game->incidentList) stories_.push_back(StoryOf(*incident->incidentInstance));
}

bool ToldStories::Has(const IncidentInstance& incident) const {
  return std::ranges::count(stories_, StoryOf(incident)) > 0;
}

int ToldStories::FreshWording(const IncidentType& type) const {
  std::vector<int> fresh;
  for (int wording = 1; wording <= WORDINGS; ++wording)
    if (!std::ranges::count(stories_, StoryIn(type, wording))) fresh.push_back(wording);
  return fresh.empty() ? engine::RandomRange(1, WORDINGS + 1) : RandomElement(fresh);
}

}  // namespace corvantis
