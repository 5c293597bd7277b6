/*
 * Holds a script back until a later duty. Queue puts its text and the objects of its scope into
 * the level's event queue, and Run rebuilds the scope and evaluates the text. Since the queued
 * event has to be savable, the scope may hold only ScriptContext objects owned by a shared_ptr.
 */
#include "script/delayedscript.h"

#include "engine/data/json.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "script/parser.h"
#include "script/scriptcontext.h"
#include "script/scripterror.h"
#include "script/scriptmeter.h"
#include "script/scriptvalues.h"

namespace corvantis {
namespace {

constexpr const char* NOT_SAVABLE = "Expr context not serializable";

std::vector<std::shared_ptr<ScriptContext>> ContextOf(const Scope& scope) {
  std::vector<std::shared_ptr<ScriptContext>> context;
  for (const engine::Value& object : scope) {
    ScriptContext* part = object.As<ScriptContext>();
    // Null both for an object of another type and for one that no shared_ptr owns.
    if (!context.emplace_back(part ? part->weak_from_this().lock() : nullptr)) throw ScriptError(NOT_SAVABLE);
  }
  return context;
}

}  // namespace

REGISTER_TYPE(DelayedScript);

void DelayedScript::Describe(engine::Members<DelayedScript>& m) {
  m.Base<ScriptedEvent>()("Expression", &DelayedScript::Expression)("Context", &DelayedScript::Context);
}

void DelayedScript::ExpectSavable(const Scope& scope) {
  engine::Problems problems;
  // A trial write whose text is thrown away; only the problems it meets count.
  engine::WriteGraph(ContextOf(scope), engine::JsonLayout::COMPACT, problems);
  if (!problems.empty()) throw ScriptError(NOT_SAVABLE);
}

void DelayedScript::Queue(std::string expression, const Scope& scope, int duties) {
  LevelData& level = LevelDataHelper::Level();
  auto script = std::make_shared<DelayedScript>();
  script->Expression = std::move(expression);
  // Throws on an unfit scope before anything has joined the queue.
  script->Context = ContextOf(scope);
  // Added as doubles, so that a huge delay can't overflow an int. Queued in duty 12 with a delay
  // of 3, it is due in duty 15.
  script->DutyToHappen = Truncated<int>(static_cast<double>(level.dutyNumber) + duties);
  level.eventQueue.push_back(std::move(script));
}

void DelayedScript::Run() {
  Scope scope;
  for (const auto& object : Context) scope.push_back(engine::Value::Of(object));
  // Lives until the end of Run, so it spans both the parsing and the evaluation.
  const ScriptMeter meter;
  ParseScript(Expression)->Eval(scope);
}

}  // namespace corvantis
