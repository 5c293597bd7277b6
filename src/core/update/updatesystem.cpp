#include "core/update/updatesystem.h"

#include <algorithm>
#include <ranges>
#include <string>
#include <unordered_map>
#include <utility>

#include "core/update/runninggame.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"

namespace corvantis {
namespace {

using Units = std::vector<engine::Ref<IUpdatable>>;

struct Request {
  engine::Ref<IUpdatable> unit;
  bool joins;
};
std::vector<Request> requests;  // since the last frame

// A removal also takes back an addition that came before it.
std::pair<Units, Units> TakeAddedAndRemoved() {
  Units added, removed;
  std::unordered_map<const IUpdatable*, int> laterRemovals;
  const std::vector<Request> taken = std::exchange(requests, {});
  for (const Request& request : std::views::reverse(taken)) {
    int& removals = laterRemovals[request.unit.Get()];
    if (!request.joins)
      ++removals, removed.push_back(request.unit);
    else if (removals > 0)
      --removals;
    else
      added.push_back(request.unit);
  }
  std::ranges::reverse(added);
  return {std::move(added), std::move(removed)};
}

std::string TextOf(const IUpdatable* unit) {
  if (!unit) return "gone";
  const auto* component = dynamic_cast<const engine::Component*>(unit);
  const std::string type = engine::ReadableName(typeid(*unit));
  return component ? component->Object().name + " (" + type + ")" : type;
}

}  // namespace

void UpdateSystem::AddUpdateable(engine::Ref<IUpdatable> unit) {
  if (unit)
    requests.push_back({std::move(unit), true});
  else
    engine::LogWarning("Attempting to add null to udate system");
}

void UpdateSystem::RemoveUpdateable(engine::Ref<IUpdatable> unit) { requests.push_back({std::move(unit), false}); }

void UpdateSystem::CleanStatic() {
  engine::Log("CleanStatic");
  requests.clear();
}

// What is being destroyed stays whole until the frame ends, with all below it, but its work is over.
bool UpdateSystem::Entry::IsGone() const { return !unit || (component && component->IsDestroyed()); }

void UpdateSystem::Update() {
  // Taken out first: whoever registers meanwhile waits for the next frame, and a failure repeats nothing.
  const auto [added, removed] = TakeAddedAndRemoved();
  Remove(removed);
  for (const auto& unit : added) Add(unit);
  for (size_t i = 0; i < static_cast<size_t>(UpdateCategory::NEVER); ++i)
    Run(updateObjects_[i], static_cast<UpdateCategory>(i));
  if (checkLevelDataIsOk) TheGame().CheckLevel();
}

void UpdateSystem::Add(const engine::Ref<IUpdatable>& unit) {
  if (!unit) return;
  const auto* component = dynamic_cast<const engine::Component*>(unit.Get());
  engine::Guarded([&] {
    updateObjects_.at(static_cast<size_t>(unit->GetUpdateCategory())).push_back({unit, component});
  });
}

// All in one pass: thousands may go in one frame.
void UpdateSystem::Remove(const Units& units) {
  if (units.empty()) return;
  std::unordered_map<const IUpdatable*, int> leaving;
  for (const auto& unit : units)
    if (unit) ++leaving[unit.Get()];
  auto leaves = [&](const Entry& entry) {
    if (!entry.unit) return true;
    const auto found = leaving.find(entry.unit.Get());
    return found != leaving.end() && found->second-- > 0;
  };
  for (auto& category : updateObjects_) std::erase_if(category, leaves);
}

void UpdateSystem::Run(const std::vector<Entry>& units, UpdateCategory category) {
  for (const Entry& entry : units) {
    if (entry.IsGone()) continue;
    try {
      entry.unit->CustomUpdate();
    } catch (const std::exception& failure) {
      engine::LogException(failure);
      engine::LogError("Exception in custom update : " + TextOf(entry.unit));
      engine::LogError("Exception in custom update category=" + engine::NameOf(category));
    }
  }
}

void UpdateSystem::Destroyed() {
  if (instance.Get() == this) requests.clear();
  SceneSingleton::Destroyed();
}

}  // namespace corvantis
