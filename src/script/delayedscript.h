#pragma once
#include <memory>
#include <string>
#include <vector>

#include "calendar/scriptedevent.h"
#include "script/expr.h"

namespace corvantis {

class ScriptContext;

// What Delay puts into the level's queue.
class DelayedScript : public ScriptedEvent {
 public:
  static constexpr const char* typeName = "DelayedScript";
  static void Describe(engine::Members<DelayedScript>& members);

  // Throws ScriptError where a save couldn't hold the scope.
  static void ExpectSavable(const Scope& scope);
  static void Queue(std::string expression, const Scope& scope, int duties);

  void Run() override;

  std::string Expression;
  std::vector<std::shared_ptr<ScriptContext>> Context;
};

}  // namespace corvantis
