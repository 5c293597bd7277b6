#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace corvantis {

// The objects in which a script's names and calls are looked up; the first that can answer does.
using Scope = std::vector<engine::Value>;

// The value of a script that couldn't do what it asks, such as setting a member that nobody has.
const engine::Value& ErrorValue();
bool IsError(const engine::Value& value);

// A function that a script calls or a member that it sets, told without running it.
struct ScriptDeed {
  std::string name;  // "SpawnScene"; of "thief.weapon" only "weapon"
  bool isCall = false;
  std::vector<std::vector<std::string>> values;  // the texts that each may be, as far as the script itself holds them
};

// A node of a parsed script.
class IExpr {
 public:
  virtual ~IExpr() = default;

  // What it will yield; null where that is nothing or unknown.
  virtual const engine::Type* ReturnType(const Scope& scope) const = 0;
  virtual engine::Value Eval(const Scope& scope) const = 0;
  // Throws ScriptError where it can't run. Calls and changes nothing.
  virtual void Verify(const Scope&) const {}
  // The constant that it hands to a function, whatever happens; none where there is no such call.
  virtual engine::Value ConstantFor(std::string_view /*function*/) const { return {}; }
  // All that it may do, in whatever branch.
  virtual void AddDeeds(std::vector<ScriptDeed>&) const {}
  // The texts that it may yield.
  virtual std::vector<std::string> Texts() const { return {}; }
};

using Expr = std::shared_ptr<const IExpr>;
using Exprs = std::vector<Expr>;

}  // namespace corvantis
