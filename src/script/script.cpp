/*
 * Turns script texts into results. ExecScript and ExprParsedOrRaw::Run both end in RunParsed,
 * which sets up the limits on depth and work, verifies the tree against the scope and then
 * evaluates it. Exceptions pass through RunScript and RunParsed to the caller; ExecScript logs
 * them and returns an empty value instead.
 */
#include "script/script.h"

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "script/parser.h"
#include "script/scripterror.h"
#include "script/scriptmeter.h"
#include "script/scriptvalues.h"

namespace corvantis {
namespace {

// Scripts call functions that run scripts, and may go round in a circle.
class RunningScript {
 public:
  RunningScript() {
    // Throws before counting: no destructor runs for an object whose constructor threw, so an
    // increment made first would never be undone. With 32 scripts running, the next one fails.
    if (depth_ == MAX_DEPTH) throw ScriptError("Scripts run each other more than {0} deep", MAX_DEPTH);
    ++depth_;
  }
  ~RunningScript() { --depth_; }

 private:
  static constexpr int MAX_DEPTH = 32;
  static inline int depth_ = 0;
};

}  // namespace

engine::Value RunScript(const Scope& scope, std::string_view text) { return RunParsed(scope, *ParseScript(text)); }

engine::Value RunParsed(const Scope& scope, const IExpr& script) {
  // Both guards must be named, as a temporary would be destroyed before the script is evaluated.
  const RunningScript running;
  const ScriptMeter meter;
  script.Verify(scope);
  return script.Eval(scope);
}

engine::Value ExecScript(const Scope& scope, std::string text, std::string_view owner, std::string id) {
  try {
    engine::Value result = RunScript(scope, text);
    if (IsError(result)) engine::LogError(engine::Format("Script execution error in: {0}", text));
    return result;
  } catch (const std::exception& failure) {
    engine::LogException(failure);
    engine::LogError(
        engine::Format("Script exception at {0} of id: {1}, for object of type {2}, offending expression {3}", owner,
                       id, ScriptTypeName(scope.back().GetType()), text));
    return {};
  }
}

void ExprParsedOrRaw::Describe(engine::Members<ExprParsedOrRaw>& m) {
  m.Text([](const void* script) { return static_cast<const ExprParsedOrRaw*>(script)->raw; },
         [](void* script, std::string_view text) {
           *static_cast<ExprParsedOrRaw*>(script) = {.raw = std::string(text)};
           return true;
         });
}

ExprParsedOrRaw ExprParsedOrRaw::Make(std::string id, std::string text) {
  ExprParsedOrRaw script{std::move(id), std::move(text)};
  // Without a tree, Run parses raw again on each call.
  if (script.raw.empty() || !Config::instance().devConfig.optimizationConfig->preparseExpressions) return script;
  try {
    script.parsed = ParseScript(script.raw);
  } catch (const std::exception& failure) {
    engine::LogException(failure);
    engine::LogError(
        engine::Format("Exception for {0} while parsing expression {1}: {2}", script.id, script.raw, failure.what()));
  }
  return script;
}

engine::Value ExprParsedOrRaw::Run(const Scope& scope) const {
  return parsed ? RunParsed(scope, *parsed) : RunScript(scope, raw);
}

std::string ExprParsedOrRaw::ToString() const {
  return engine::Format("EXPR[{0}][{1}][{2}]", id, raw, parsed ? "parsed" : "unparsed");
}

}  // namespace corvantis
