#include "script/script.h"

#include "config/config.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "script/parser.h"
#include "script/scriptvalues.h"

namespace corvantis {

engine::Value RunScript(const Scope& scope, std::string_view text) { return RunParsed(scope, *ParseScript(text)); }

engine::Value RunParsed(const Scope& scope, const IExpr& script) {
  script.Verify(scope);
  return script.Eval(scope);
}

engine::Value ExecScript(const Scope& scope, std::string_view text, std::string_view owner, std::string_view id) {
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

ExprParsedOrRaw ExprParsedOrRaw::Make(std::string id, std::string text) {
  ExprParsedOrRaw script{std::move(id), std::move(text)};
  if (script.raw.empty() || !Config::instance().devConfig.optimizationConfig.preparseExpressions) return script;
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
