// The cities that the player has opened before, a file each. These wait for the disk, and log what fails.
#pragma once
#include <vector>

#include "map/records/suggestionlist.h"

namespace corvantis::SuggestionCache {

std::vector<CitySuggestion> Read();  // the one opened last comes first
void Save(const CitySuggestion& city);
void Delete(int64_t osmId);

}  // namespace corvantis::SuggestionCache
