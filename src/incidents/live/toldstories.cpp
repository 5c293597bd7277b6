#include "incidents/live/toldstories.h"

#include <algorithm>

#include "content/incidents/incidenttype.h"
#include "core/collections/random.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/stats/statistics.h"

namespace corvantis {
namespace {

std::string StoryIn(const std::string& typeId, int wording) {
  return typeId + IncidentInstance::TextIn(wording, engine::Format("incident.{0}.description", typeId));
}

std::string StoryOf(const IncidentInstance& incident) { return StoryIn(incident.type->id, incident.wording); }

}  // namespace

ToldStories::ToldStories() {
  if (!LevelDataHelper::GetLevelData()) return;
  const auto add = [this](const Statistics& duty) {
    for (const IncidentOutcome& outcome : duty.incidentsRemovedFromMap)
      stories_.push_back(StoryIn(outcome.typeId, outcome.wording));
  };
  const auto& earlierDuties = LevelDataHelper::Level().dutiesStatistics;
  if (!earlierDuties.empty()) add(*earlierDuties.back());
  add(LevelDataHelper::ActiveStatistics());
  if (const GameManager* game = GameManager::instance)
    for (const Incident* incident : game->incidentList) stories_.push_back(StoryOf(*incident->incidentInstance));
}

bool ToldStories::Has(const IncidentInstance& incident) const {
  return std::ranges::count(stories_, StoryOf(incident)) > 0;
}

int ToldStories::FreshWording(const IncidentType& type) const {
  std::vector<int> fresh;
  for (int wording = 1; wording <= WORDINGS; ++wording)
    if (!std::ranges::count(stories_, StoryIn(type.id, wording))) fresh.push_back(wording);
  return fresh.empty() ? engine::RandomRange(1, WORDINGS + 1) : RandomElement(fresh);
}

}  // namespace corvantis
