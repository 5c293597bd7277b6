#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace corvantis {

// The objects in which a script's names and calls are looked up; the first that can answer does.
using Scope = std::vector<engine::Value>;

// The value of a script that couldn't do what it asks, such as setting a member that nobody has.
const engine::Value& ErrorValue();
bool IsError(const engine::Value& value);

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
};

using Expr = std::shared_ptr<const IExpr>;
using Exprs = std::vector<Expr>;

}  // namespace corvantis
