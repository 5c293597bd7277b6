#include "core/update/verifyeventhandlers.h"

#include <utility>

#include "engine/base/log.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

auto& GameEvents() {
  static std::vector<std::pair<std::string_view, const engine::EventHandlers*>> events;
  return events;
}

}  // namespace

void VerifyEventHandlers::Enrol(const engine::EventHandlers& event, std::string_view eventName) {
  GameEvents().emplace_back(eventName, &event);
}

void VerifyEventHandlers::VerifyGameEvents() {
  for (const auto& [name, event] : GameEvents()) VerifyUnhooked(*event, name);
}

void VerifyEventHandlers::Report(const std::vector<std::string>& subscribers, std::string_view eventName) {
  for (const std::string& type : subscribers)
    engine::LogError(engine::Format("Object of type {0} is hooked into {1} event", type, eventName));
}

}  // namespace corvantis
