#include "level/objectives.h"

#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "story/objectives/genericobjective.h"

namespace corvantis::LevelDataHelper {

void AddObjectives(Many<GenericObjective> objectivesToAdd) {
  auto& all = Level().allObjectives;
  all.insert(all.end(), objectivesToAdd.begin(), objectivesToAdd.end());
  UpdateObjectives();
}

void UpdateObjectives() {
  const auto objectives = Level().allObjectives;  // listeners may add more
  for (const auto& objective : objectives)
    if (objective->completionState == ObjectiveCompletionState::IN_PROGRESS) UpdateObjective(objective);
  GameObjectivesChanged(Level().allObjectives);
}

void UpdateObjective(One<GenericObjective> objective) { ObjectiveUpdated(objective); }

}  // namespace corvantis::LevelDataHelper
