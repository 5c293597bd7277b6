// The orders in which calls are drawn. A playthrough has AllCallsOnce.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace corvantis {

class ScenarioConversationsGenerationStrategy {
 public:
  virtual ~ScenarioConversationsGenerationStrategy() = default;

  virtual std::optional<std::string> GetNextCallId() = 0;
};

// The calls of a list in their order, then only empty ids.
class ScenarioConversationsGenerationStrategy_FromList final : public ScenarioConversationsGenerationStrategy {
 public:
  std::optional<std::string> GetNextCallId() override { return idx < callsToPlay.size() ? callsToPlay[idx++] : ""; }

  std::vector<std::string> callsToPlay;
  size_t idx = 0;
};

class ScenarioConversationsGenerationStrategy_None final : public ScenarioConversationsGenerationStrategy {
 public:
  std::optional<std::string> GetNextCallId() override { return ""; }
};

}  // namespace corvantis
