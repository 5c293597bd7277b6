#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "story/dutyspecifications.h"

namespace corvantis {

class ScenarioEvent;

// A fresh event of the running game. An unknown id is logged and gives null.
std::shared_ptr<ScenarioEvent> NewScenario(std::string_view id, const std::vector<EventParam>& answers = {});
std::vector<std::string> ScenarioEventIds();

// Makes, fills and runs the event of a story module's entry. Null where there is none or the city can't have it.
std::shared_ptr<ScenarioEvent> StartScenarioEvent(const DutyObjectSpecification& entry);
bool CanStartScenarioEvent(const DutyObjectSpecification& entry);

}  // namespace corvantis
