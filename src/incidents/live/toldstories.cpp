/*
 * Remembers which stories the player has met, so that new incidents can avoid them. The
 * constructor collects them by age: past duties, then incidents already removed in this duty, then
 * those still on the map. Exact texts go into a list whose order matters, tales into a set.
 * Planned content adds only to the set, since its wording isn't known yet. Has and HasTaleOf look
 * for repeats, while FreshWording reads the age of a story from its position in the list.
 */
#include "incidents/live/toldstories.h"

#include <algorithm>
#include <numeric>
#include <ranges>

#include "calls/scenarioconversations.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/collections/random.h"
#include "duty/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/stats/statistics.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

constexpr int DUTIES = 2;  // before the one that is played, and after it

// The type's id comes first, so two types with the same text still count as two stories.
std::string StoryIn(const std::string& type, int wording) {
  return type + IncidentInstance::TextIn(wording, engine::Format("incident.{0}.description", type));
}

std::string StoryOf(const IncidentInstance& incident) { return StoryIn(incident.type->id, incident.wording); }

}  // namespace

ToldStories::ToldStories() {
  if (!LevelDataHelper::GetLevelData()) return;
  const Statistics lastDuties = LevelDataHelper::GetStatsFromLastDuties(DUTIES, false);  // the newest first
  // The statistics come newest first and are walked backwards, because FreshWording takes a later
  // position for a newer story.
  for (const IncidentStats& past : std::views::reverse(lastDuties.incidentsStats)) {
    stories_.push_back(StoryIn(past.incidentTypeId, past.wording));
    for (const int wording : past.laterWordings) stories_.push_back(StoryIn(past.incidentTypeId, wording));
    tales_.insert(past.tale);
  }
  for (const IncidentOutcome& outcome : LevelDataHelper::ActiveStatistics().incidentsRemovedFromMap)
    if (outcome.instance) Add(*outcome.instance);
  if (const GameManager* game = GameManager::instance)
    for (const Incident* incident : game->incidentList) Add(*incident->incidentInstance);
}

ToldStories ToldStories::AndPlannedOnes() {
  ToldStories stories;
  if (!GameManager::instance) return stories;
  for (const auto& module : LevelDataHelper::Level().storyModulesList)
    if (module->IsInProgress())
      for (const std::string& id : module->IdsAhead(DUTIES)) stories.AddPlanned(id);
  return stories;
}

void ToldStories::Add(const IncidentInstance& incident) {
  stories_.push_back(StoryOf(incident));
  tales_.insert(incident.type->tale);
}

// Needs a running game, which AndPlannedOnes has checked. The id itself is stored as well, so that
// HasTaleOf finds a planned type that has no tale.
void ToldStories::AddPlanned(const std::string& id) {
  const GameManager& game = *GameManager::instance;
  if (IsAnyCall(id)) return;
  tales_.insert(id);
  // An id may name an incident type or a scripted conversation. If it is neither, only the id is
  // kept.
  const auto type = game.incidentTypes->Has(id) ? game.incidentTypes->GetIncidentTypeByID(id)
                                                : game.conversations->TryToLoadConversation(id);
  if (type) tales_.insert(type->tale);
}

bool ToldStories::Has(const IncidentInstance& incident) const {
  return HasTaleOf(*incident.type) || std::ranges::count(stories_, StoryOf(incident)) > 0;
}

bool ToldStories::HasTaleOf(const IncidentType& type) const {
  // Types without a tale put an empty string into the set. Without this check, one of them would
  // make all the others count as told.
  return tales_.contains(type.id) || (!type.tale.empty() && tales_.contains(type.tale));
}

int ToldStories::FreshWording(const IncidentType& type) const {
  std::vector<int> wordings(WORDINGS);
  std::iota(wordings.begin(), wordings.end(), 1);
  // min_element returns the first of equals, so a random starting point lets chance decide between
  // wordings that weren't told yet.
  std::ranges::rotate(wordings, wordings.begin() + RandomIndex(WORDINGS));
  return *std::ranges::min_element(wordings, {}, [&](int wording) {
    // Gives the position after the last telling, or 0 if there was none. With the stories A1, B1,
    // A2, type A gets 1, 3 and 0 for its wordings, so wording 3 is chosen.
    return std::find(stories_.rbegin(), stories_.rend(), StoryIn(type.id, wording)).base() - stories_.begin();
  });
}

}  // namespace corvantis
