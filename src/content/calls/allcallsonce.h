#pragma once
#include <optional>
#include <string>
#include <vector>

#include "content/calls/callstrategies.h"
#include "engine/base/members.h"

namespace corvantis {

// The order in which a playthrough draws its calls: each one once, first those that the player has never heard.
class ScenarioConversationsGenerationStrategy_AllCallsOnce final : public ScenarioConversationsGenerationStrategy {
 public:
  static constexpr const char* typeName = "ScenarioConversationsGenerationStrategy_AllCallsOnce";
  static void Describe(engine::Members<ScenarioConversationsGenerationStrategy_AllCallsOnce>& members);

  ScenarioConversationsGenerationStrategy_AllCallsOnce() = default;
  explicit ScenarioConversationsGenerationStrategy_AllCallsOnce(std::vector<std::string> ids)
      : allCalls(std::move(ids)) {}

  // Goes round and round the queue; none where it is empty.
  std::optional<std::string> GetNextCallId() override;
  int CallLeft() const { return static_cast<int>(queue.size()); }
  void Reset() { idx = 0; }

  void InitializeQueue();
  void TryToInitializeCallQueue();
  void OrderCalls();

  void RemoveCallId(const std::string& id);
  // Takes a call out of the queue while it waits for its turn. Unless it rings, it comes back after the duty.
  void Reserve(const std::string& id);
  // For a call that rings. The player's settings count how often it did, over all games.
  void MarkPlayed(const std::string& id);
  void AddCallId(const std::string& id);
  void AddNotUsedCallsFromLastDuty();
  // Both add calls that the playthrough didn't begin with. AddCall ignores a known one, AddCalls queues it again.
  void AddCall(const std::string& id);
  void AddCalls(const std::vector<std::string>& ids);

  std::vector<std::string> allCalls;
  std::vector<std::string> queue;
  std::vector<std::string> tempRemovedIds;  // out of the queue for a call that hasn't rung yet
  int idx = 0;
  bool isInitialized = false;
};

using AllCallsOnce = ScenarioConversationsGenerationStrategy_AllCallsOnce;

}  // namespace corvantis
