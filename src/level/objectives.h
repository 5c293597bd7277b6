#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class GenericObjective;

namespace LevelDataHelper {

void AddObjectives(const std::vector<std::shared_ptr<GenericObjective>>& objectivesToAdd);
// Announces each one that is in progress, then the list.
void UpdateObjectives();
void UpdateObjective(const std::shared_ptr<GenericObjective>& objective);

}  // namespace LevelDataHelper
}  // namespace corvantis
