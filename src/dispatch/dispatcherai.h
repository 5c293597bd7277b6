// How a hired dispatcher chooses: every order that he could give gets a score, by the weights of DispatcherConfig.
#pragma once
#include <optional>

#include "dispatch/dispatcherorder.h"

namespace corvantis {

class DispatcherResources;

namespace DispatcherAI {

// The first of the best; none where no score is above 0. A busy unit is left alone while its last order is its best.
std::optional<UnitSceneScore> FindBestAction(DispatcherResources& resources);
bool CanTouchUnit(const Unit& unit);

}  // namespace DispatcherAI
}  // namespace corvantis
