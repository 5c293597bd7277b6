#include "content/calls/allcallsonce.h"

#include <algorithm>
#include <set>

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/collections/lists.h"
#include "core/collections/random.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/text/format.h"

namespace corvantis {

void ScenarioConversationsGenerationStrategy_AllCallsOnce::Describe(engine::Members<AllCallsOnce>& m) {
  using C = AllCallsOnce;
  m("allCalls", &C::allCalls)("queue", &C::queue)("tempRemovedIds", &C::tempRemovedIds);
  m("idx", &C::idx)("isInitialized", &C::isInitialized);
}

std::optional<std::string> AllCallsOnce::GetNextCallId() {
  TryToInitializeCallQueue();
  if (queue.empty()) return std::nullopt;
  if (idx < 0 || idx >= CallLeft()) idx = 0;
  return queue[idx++];
}

void AllCallsOnce::InitializeQueue() {
  engine::Log("Initialized calls queue");
  isInitialized = true;
  queue = allCalls;
  OrderCalls();
}

void AllCallsOnce::TryToInitializeCallQueue() {
  if (!isInitialized) InitializeQueue();
}

void AllCallsOnce::OrderCalls() {
  std::set<std::string> heard;
  for (const InvokedCallCount& call : Config::instance().playerConfig.invokedCallsCount) heard.insert(call.callId);
  idx = 0;
  Shuffle(queue);
  std::ranges::stable_sort(queue, {}, [&](const std::string& id) { return heard.contains(id); });
}

void AllCallsOnce::RemoveCallId(const std::string& id) {
  const auto found = std::ranges::find(queue, id);
  if (found == queue.end()) return;
  engine::Log(engine::Format("Removed call id {0}", id));
  queue.erase(found);
  OrderCalls();
  engine::Log(engine::Format("Call left in queue: {0}", queue.size()));
}

void AllCallsOnce::Reserve(const std::string& id) {
  TryToInitializeCallQueue();
  if (std::ranges::count(queue, id)) tempRemovedIds.push_back(id);
  RemoveCallId(id);
}

void AllCallsOnce::MarkPlayed(const std::string& id) {
  auto& counts = Config::instance().playerConfig.invokedCallsCount;
  auto record = std::ranges::find(counts, id, &InvokedCallCount::callId);
  if (record == counts.end()) record = counts.insert(record, {id, 0});
  ++record->invokedCount;
  Config::instance().SavePlayerConfig();
  Reserve(id);
  std::erase(tempRemovedIds, id);
}

void AllCallsOnce::AddCallId(const std::string& id) {
  AddDistinct(queue, id);
  engine::Log(engine::Format("Added call id {0}", id));
}

void AllCallsOnce::AddNotUsedCallsFromLastDuty() {
  for (const std::string& id : std::exchange(tempRemovedIds, {})) AddCallId(id);
}

void AllCallsOnce::AddCall(const std::string& id) {
  if (std::ranges::find(allCalls, id) == allCalls.end()) AddCalls({id});
}

void AllCallsOnce::AddCalls(const std::vector<std::string>& ids) {
  AddDistinctRange(allCalls, ids);
  AddDistinctRange(queue, ids);
}

}  // namespace corvantis
