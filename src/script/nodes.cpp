/*
 * Holds the nodes of a parsed script and the factories that make them. A node keeps its children
 * but no scope: the caller hands one in, and the node passes it down. Verify compares types
 * through ReturnType and throws ScriptError, while Eval computes the value. A lookup that fails in
 * Eval yields ErrorValue instead of throwing, which lets the next object of the scope answer and
 * ends a list of statements. AddDeeds and Texts walk the same tree without evaluating it.
 */
#include "script/nodes.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "config/config.h"
#include "config/incidentsconfig.h"
#include "core/collections/lists.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "script/delayedscript.h"
#include "script/scripterror.h"
#include "script/scriptmeter.h"
#include "script/scriptvalues.h"

namespace corvantis::ScriptNodes {
namespace {

using engine::Type;
using engine::TypeOf;
using engine::Value;
using Types = std::vector<const Type*>;

template <class T>
bool Yields(const Expr& expr, const Scope& scope) {
  // Types are compared by address, so a null type, which stands for nothing or unknown, matches no
  // T.
  return expr->ReturnType(scope) == &TypeOf<T>();
}

// Evaluates in the order written and doesn't stop at an error value; that lands in the result like
// any other.
std::vector<Value> EvalAll(const Exprs& exprs, const Scope& scope) {
  std::vector<Value> values;
  for (const Expr& expr : exprs) values.push_back(expr->Eval(scope));
  return values;
}

void VerifyAll(const Exprs& exprs, const Scope& scope) {
  for (const Expr& expr : exprs) expr->Verify(scope);
}

void AddDeedsOf(const Exprs& exprs, std::vector<ScriptDeed>& deeds) {
  for (const Expr& expr : exprs) expr->AddDeeds(deeds);
}

Names TextsOf(const Exprs& exprs) {
  Names texts;
  for (const Expr& expr : exprs) std::ranges::move(expr->Texts(), std::back_inserter(texts));
  return texts;
}

std::string TypeNames(const Types& types) {
  Names names;
  for (const Type* type : types) names.push_back(ScriptTypeName(type));
  return Join(names, ", ");
}

// However often a script reads a long text, it makes one more.
Value Counted(Value value) {
  constexpr size_t LEAST = 16;
  const auto* object = value.If<Value::Object>();
  size_t bytes = LEAST;
  if (const auto* text = value.If<std::string>()) bytes += text->size();
  // A list costs 16 for itself and 16 more for each text: two texts of 3 and 5 bytes count 16 + 19
  // + 21 = 56.
  if (object && object->type == &TypeOf<Names>())
    for (const std::string& text : *static_cast<const Names*>(object->pointer.get())) bytes += LEAST + text.size();
  ScriptMeter::Count(bytes);
  return value;
}

// What the first object of the scope says that doesn't fail.
Value FirstAnswer(const Scope& scope, auto ask) {
  // The order of the scope is the order of precedence. An empty scope yields the error value.
  for (const Value& object : scope)
    if (Value answer = ask(object); !IsError(answer)) return answer;
  return ErrorValue();
}

// A constant, or without a value the empty statement.
struct Const : IExpr {
  explicit Const(Value value) : value(std::move(value)) {}

  const Type* ReturnType(const Scope&) const override { return value.GetType(); }
  Value Eval(const Scope&) const override { return value; }
  // A number or the empty statement has no texts.
  Names Texts() const override { return value.If<std::string>() ? Names{*value.If<std::string>()} : Names(); }

  Value value;
};

struct ExprList : IExpr {
  // Drops empty statements, so that "a;" yields what a yields and not the nothing after the
  // semicolon. The comparison is one of pointers and works because MakeEmpty hands out a single
  // shared node.
  explicit ExprList(Exprs all) : statements(std::move(all)) { std::erase(statements, MakeEmpty()); }

  const Type* ReturnType(const Scope& scope) const override {
    return statements.empty() ? nullptr : statements.back()->ReturnType(scope);
  }
  Value Eval(const Scope& scope) const override {
    // The last statement gives the result. An error value ends the list early and becomes the
    // result itself, so later statements don't run.
    Value result;
    for (const Expr& statement : statements)
      if (result = statement->Eval(scope); IsError(result)) break;
    return result;
  }
  void Verify(const Scope& scope) const override { VerifyAll(statements, scope); }
  // Asks the statements in order, and the first constant found wins. Nodes that keep the default,
  // such as If, answer none, since a call in one of their branches may not happen.
  Value ConstantFor(std::string_view function) const override {
    for (const Expr& statement : statements)
      if (Value constant = statement->ConstantFor(function); !constant.IsNone()) return constant;
    return {};
  }
  void AddDeeds(std::vector<ScriptDeed>& deeds) const override { AddDeedsOf(statements, deeds); }

  Exprs statements;
};

struct Ident : IExpr {
  explicit Ident(Names path) : path(std::move(path)) {}

  // The type is that of the member's present value, so asking for it reads the member and counts
  // on the meter like an evaluation.
  const Type* ReturnType(const Scope& scope) const override { return Eval(scope).GetType(); }
  Value Eval(const Scope& scope) const override {
    return Counted(FirstAnswer(scope, [&](const Value& object) { return ReadPath(object, path); }));
  }
  void Verify(const Scope& scope) const override {
    // For a.b.c the message names c as missing at a.b; for a path of one name the place is <root>.
    if (IsError(Eval(scope)))
      throw ScriptError("No element {0} at {1}", path.back(),
                        path.size() == 1 ? "<root>" : Join({path.begin(), path.end() - 1}, "."));
  }

  Names path;
};

struct FuncCall : IExpr {
  FuncCall(std::string name, Exprs arguments) : name(std::move(name)), arguments(std::move(arguments)) {}

  // Null both where no object has the function and where it returns nothing; Verify tells the two
  // apart.
  const Type* ReturnType(const Scope& scope) const override {
    const engine::Function* function = Find(scope).function;
    return function && function->result ? &ScriptType(function->result()) : nullptr;
  }

  Value Eval(const Scope& scope) const override {
    // The arguments are evaluated before the function is looked up, so their effects happen even
    // if the call then yields the error value.
    const std::vector<Value> values = EvalAll(arguments, scope);
    const auto [function, object] = Find(scope);
    if (!function) return ErrorValue();
    // At the strictest level an unmarked function is refused here as well, as an error value
    // rather than an exception. At the other levels it runs.
    if (Level() == FuncCallVerificationLevel::THROW && !(function->marks & engine::CALLABLE)) {
      engine::LogError(engine::Format("Method {0} han no 'ScriptCallable' attribute", name));
      return ErrorValue();
    }
    constexpr size_t CALL = 100;  // some take a while
    // Comes on top of what Counted adds for the result: a call that returns a text of 4 bytes
    // counts 100 + 16 + 4 = 120.
    ScriptMeter::Count(CALL);
    return Counted(function->call(object, values));
  }

  void Verify(const Scope& scope) const override {
    // The null check has to come first, as each later check reads the function.
    const engine::Function* function = Find(scope).function;
    if (!function) throw ScriptError("No method with name [{0}] in library", name);
    if (!(function->marks & engine::CALLABLE)) ReportNotCallable();
    if (!function->result) throw ScriptError("No method [{0}] does not return any value", name);
    if (function->parameters.size() != arguments.size())
      throw ScriptError("Method {0} has {1} params, but there are given {2}", name, function->parameters.size(),
                        arguments.size());
    for (size_t i = 0; i < arguments.size(); ++i) {
      // The types must be identical, with no conversion between kinds of numbers. An argument of
      // unknown type passes just where the parameter takes any Value.
      const Type *wanted = &ScriptType(function->parameters[i]()), *given = arguments[i]->ReturnType(scope);
      if (given != wanted && wanted != &TypeOf<Value>())  // which takes anything
        throw ScriptError("Parameter at {0} type mismatch for {1} [{2} -- {3}]", i, name, ScriptTypeName(wanted),
                          ScriptTypeName(given));
    }
  }

  Value ConstantFor(std::string_view function) const override {
    // Just a first argument written as a constant counts: F('a', $b) gives a, F($b) gives nothing.
    const auto* constant =
        name == function && !arguments.empty() ? dynamic_cast<const Const*>(arguments[0].get()) : nullptr;
    return constant ? constant->value : Value();
  }
  void AddDeeds(std::vector<ScriptDeed>& deeds) const override {
    // The reference holds only until the next deed is added, because the vector may then move its
    // elements. So the values are filled in before AddDeedsOf adds the deeds of the arguments.
    ScriptDeed& deed = deeds.emplace_back(ScriptDeed{name, true});
    for (const Expr& argument : arguments) deed.values.push_back(argument->Texts());
    AddDeedsOf(arguments, deeds);
  }

  // The object is borrowed from the scope's value and mustn't be used beyond it. A null function
  // means that none was found.
  struct Target {
    const engine::Function* function = nullptr;
    void* object = nullptr;
  };
  // Goes by name alone: an earlier object with a function of this name hides a later one, even if
  // the arguments would suit the later one. Values that are no objects are skipped.
  Target Find(const Scope& scope) const {
    for (const Value& value : scope)
      if (const Value::Object* object = value.If<Value::Object>())
        if (const engine::Function* function = object->type->FindFunction(name))
          return {function, object->pointer.get()};
    return {};
  }

  static FuncCallVerificationLevel Level() {
    return Config::instance().devConfig.scriptingConfig->funcCallVerification;
  }

  // Apart from THROW, the known levels return, and Verify goes on with its other checks.
  void ReportNotCallable() const {
    const ScriptError error("Method {0} has no 'ScriptCallable' attribute", name);
    switch (Level()) {
      case FuncCallVerificationLevel::NONE:
        return;
      case FuncCallVerificationLevel::WARN:
        return engine::LogWarning(error.what());
      case FuncCallVerificationLevel::ERROR:
        return engine::LogError(error.what());
      case FuncCallVerificationLevel::THROW:
        throw error;
    }
    // Reached just by a value outside the four cases, since each of them returns or throws.
    throw ScriptError("Unknown verification level {0}", engine::NameOf(Level()));
  }

  std::string name;
  Exprs arguments;
};

struct Assignment : IExpr {
  Assignment(Names where, std::string op, Expr what)
      : where(std::move(where)), op(std::move(op)), what(std::move(what)) {}

  const Type* ReturnType(const Scope& scope) const override { return what->ReturnType(scope); }
  Value Eval(const Scope& scope) const override {
    // Evaluated once, before any object is tried, so a call on the right side doesn't repeat for
    // each object of the scope.
    const Value value = what->Eval(scope);
    const auto assign = [&](const Value& object) {
      if (op == "=") return SetPath(object, where.path, value);
      return op == "+=" ? AddToPath(object, where.path, value) : value;  // "-=" is accepted and changes nothing
    };
    // Where somebody who has the member refuses the value, only another who has it may take it: the last object of a
    // scope would take anything.
    bool isRefused = false;
    // Say that of A, B and C only B lacks the member and A refuses the value. B is then passed
    // over without a try, and C gets its turn. Had A lacked the member too, it would have been
    // offered the value first.
    return FirstAnswer(scope, [&](const Value& object) {
      const bool hasIt = !IsError(ReadPath(object, where.path));
      const Value answer = hasIt || !isRefused ? assign(object) : ErrorValue();
      // This is set after a success as well, which makes no difference because FirstAnswer stops
      // there.
      isRefused |= hasIt;
      return answer;
    });
  }
  // Demands that the member can be read already, whereas Eval also offers the value to objects
  // that lack it.
  void Verify(const Scope& scope) const override {
    what->Verify(scope);
    where.Verify(scope);
  }
  void AddDeeds(std::vector<ScriptDeed>& deeds) const override {
    deeds.push_back({where.path.back(), false, {what->Texts()}});
    what->AddDeeds(deeds);
  }

  Ident where;
  std::string op;
  Expr what;
};

struct BinaryOperator : IExpr {
  BinaryOperator(Expr first, std::string op, Expr second)
      : first(std::move(first)), op(std::move(op)), second(std::move(second)) {}

  // Both sides count, as both are evaluated whatever the first one yields.
  void AddDeeds(std::vector<ScriptDeed>& deeds) const override { AddDeedsOf({first, second}, deeds); }

  Expr first;
  std::string op;
  Expr second;
};

struct Comparison : BinaryOperator {
  using BinaryOperator::BinaryOperator;

  const Type* ReturnType(const Scope&) const override { return &TypeOf<bool>(); }

  Value Eval(const Scope& scope) const override {
    const Value a = first->Eval(scope), b = second->Eval(scope);
    // Two texts can just be tested for equality. Another operator yields the error value here,
    // while Verify throws for it.
    if (a.If<std::string>() && b.If<std::string>()) return op == "==" ? a == b : ErrorValue();
    ExpectNumbersOfOneKind(a.GetType(), b.GetType());
    // Whole numbers are compared as int64_t, because a double would round large ones and could
    // make two different ones equal.
    return IsWhole(a.GetType()) ? Compare(a.To<int64_t>(), b.To<int64_t>()) : Compare(a.To<double>(), b.To<double>());
  }

  void Verify(const Scope& scope) const override {
    VerifyAll({first, second}, scope);
    if (!Yields<std::string>(first, scope) || !Yields<std::string>(second, scope))
      ExpectNumbersOfOneKind(first->ReturnType(scope), second->ReturnType(scope));
    else if (op != "==")
      throw ScriptError("Wrong comparison '{0}' for two strings", op);
  }

  void ExpectNumbersOfOneKind(const Type* a, const Type* b) const {
    // A float may be compared with a double, but not a whole number with either.
    if (!(IsWhole(a) && IsWhole(b)) && !(IsFloating(a) && IsFloating(b)))
      throw ScriptError("Type mismatch for logical operator {0} [{1} -- {2}]", op, ScriptTypeName(a),
                        ScriptTypeName(b));
  }

  bool Compare(auto a, auto b) const {
    // The first character gives the strict part and the last one the equality: 3 <= 3 fails a < b
    // but holds through the '='. For "==" the first two parts never apply.
    return (op[0] == '<' && a < b) || (op[0] == '>' && a > b) || (op.back() == '=' && a == b);
  }
};

struct Arithmetic : BinaryOperator {
  using BinaryOperator::BinaryOperator;

  const Type* ReturnType(const Scope& scope) const override { return first->ReturnType(scope); }
  Value Eval(const Scope& scope) const override {
    const Value a = first->Eval(scope), b = second->Eval(scope);
    // Anything but "-" adds; the lexer gives no other arithmetic sign than these two.
    return Sum(a, b, op == "-");
  }
  void Verify(const Scope& scope) const override {
    const Type* types[] = {first->ReturnType(scope), second->ReturnType(scope)};
    for (const int i : {0, 1})
      if (!IsWhole(types[i]) && !IsFloating(types[i]))
        throw ScriptError("Unsupported operand {0} type -- {1}", i + 1, ScriptTypeName(types[i]));
    // Stricter than Comparison: float and double can't be mixed, since ReturnType promises the
    // type of the first operand for the result.
    if (types[0] != types[1])
      throw ScriptError("Type mismatch for arithmetical operator -- {0} and {1}", ScriptTypeName(types[0]),
                        ScriptTypeName(types[1]));
  }
};

// Picks one value at random by weight. All weights are evaluated, but of the values just the one
// picked, so the others have no effects.
struct Variant : IExpr {
  Variant(Exprs weights, Exprs values) : weights(std::move(weights)), values(std::move(values)) {}

  const Type* ReturnType(const Scope& scope) const override { return values.front()->ReturnType(scope); }

  Value Eval(const Scope& scope) const override {
    std::vector<float> shares;
    for (const Value& weight : EvalAll(weights, scope)) {
      if (!weight.If<float>()) return {};
      shares.push_back(*weight.If<float>());
    }
    const float sum = std::accumulate(shares.begin(), shares.end(), 0.f);
    float left = engine::Chance().Value();
    for (size_t i = 0; i < shares.size(); ++i)
      if (left -= shares[i] / sum; left <= 0) return values[i]->Eval(scope);
    // Weights that are all 0 end here: 0 / 0 is not a number, and no comparison with it holds. So
    // does a draw that the rounded shares don't use up.
    return {};
  }

  void Verify(const Scope& scope) const override {
    Types ofValues, ofWeights;
    for (const Expr& value : values) AddDistinct(ofValues, value->ReturnType(scope));
    if (ofValues.size() > 1) throw ScriptError("Range has non-homogenous types [{0}]", TypeNames(ofValues));
    for (const Expr& weight : weights)
      if (!Yields<float>(weight, scope)) ofWeights.push_back(weight->ReturnType(scope));
    // Gathers the types of all unsuitable weights first, so that one message names them together.
    if (!ofWeights.empty()) throw ScriptError("Range has not float types as probabilities [{0}]", TypeNames(ofWeights));
  }
  void AddDeeds(std::vector<ScriptDeed>& deeds) const override { AddDeedsOf(values, deeds); }
  Names Texts() const override { return TextsOf(values); }

  Exprs weights, values;
};

struct Range : IExpr {
  Range(Expr from, Expr to) : from(std::move(from)), to(std::move(to)) {}

  const Type* ReturnType(const Scope&) const override { return &TypeOf<float>(); }
  Value Eval(const Scope& scope) const override {
    const Value a = from->Eval(scope), b = to->Eval(scope);
    if (!a.If<float>() || !b.If<float>()) return 0;
    // Bounds may come in either order: with a draw of 0.25, [1, 5] gives 1 + 0.25 * 4 = 2 and [5,
    // 1] gives 5 - 0.25 * 4 = 4.
    return *a.If<float>() + engine::Chance().Value() * (*b.If<float>() - *a.If<float>());
  }
  void Verify(const Scope& scope) const override {
    for (const auto& [bound, name] : {std::pair(from, "start"), std::pair(to, "end")})
      if (!Yields<float>(bound, scope))
        throw ScriptError("Invalid type [{0}] at range {1}", ScriptTypeName(bound->ReturnType(scope)), name);
  }

  Expr from, to;
};

// A call that the language knows itself.
struct Extension : IExpr {
  explicit Extension(Exprs arguments) : arguments(std::move(arguments)) {}

  void AddDeeds(std::vector<ScriptDeed>& deeds) const override { AddDeedsOf(arguments, deeds); }

  Exprs arguments;
};

struct If : Extension {
  using Extension::Extension;

  const Type* ReturnType(const Scope& scope) const override {
    // The parser takes any number of arguments, so the count is checked before one is accessed by
    // index.
    ExpectThreeArguments();
    const Type* type = arguments[1]->ReturnType(scope);
    // Branches of different types leave the type unknown, which Verify turns into an error.
    return type == arguments[2]->ReturnType(scope) ? type : nullptr;
  }
  Value Eval(const Scope& scope) const override {
    ExpectThreeArguments();
    const Value condition = arguments[0]->Eval(scope);
    if (!condition.If<bool>()) throw ScriptError(NO_CONDITION);
    // Just the chosen branch runs.
    return arguments[*condition.If<bool>() ? 1 : 2]->Eval(scope);
  }
  void Verify(const Scope& scope) const override {
    ExpectThreeArguments();
    if (!Yields<bool>(arguments[0], scope)) throw ScriptError(NO_CONDITION);
    if (arguments[1]->ReturnType(scope) != arguments[2]->ReturnType(scope))
      throw ScriptError("Types of sub expressions does not match");
  }

  Names Texts() const override {
    // The condition's texts are left out, as it never becomes the result. The check for empty is
    // needed because Texts may be asked before the count is verified, and begin() + 1 would then
    // pass the end.
    return arguments.empty() ? Names() : TextsOf({arguments.begin() + 1, arguments.end()});
  }

  void ExpectThreeArguments() const {
    if (arguments.size() != 3) throw ScriptError("Conditional has wrong number of params");
  }
  static constexpr const char* NO_CONDITION = "Conditional does not evaluate to bool";
};

struct List : Extension {
  using Extension::Extension;

  const Type* ReturnType(const Scope&) const override { return &TypeOf<Names>(); }
  Value Eval(const Scope& scope) const override {
    Names texts;
    for (const Value& value : EvalAll(arguments, scope)) {
      if (!value.If<std::string>()) throw ScriptError(NO_TEXT);
      texts.push_back(*value.If<std::string>());
    }
    // Without arguments this is an empty list, not an error.
    return Value::Of(std::move(texts));
  }
  void Verify(const Scope& scope) const override {
    for (const Expr& argument : arguments)
      if (!Yields<std::string>(argument, scope)) throw ScriptError(NO_TEXT);
  }
  Names Texts() const override { return TextsOf(arguments); }

  static constexpr const char* NO_TEXT = "Only string lists are supported";
};

// Puts off its first argument. Eval doesn't evaluate it but queues its source text with the scope,
// and the result tells whether anything was queued.
struct Delay : Extension {
  Delay(Exprs arguments, std::string expression) : Extension(std::move(arguments)), expression(std::move(expression)) {}

  const Type* ReturnType(const Scope&) const override { return &TypeOf<bool>(); }
  Value Eval(const Scope& scope) const override {
    ExpectOneOrTwoArguments();
    // Without a second argument the delay is 1. Otherwise it is rounded, by default with halves
    // going to the even number: 2.6 becomes 3 and 1.5 becomes 2, but 0.5 becomes 0 and queues
    // nothing.
    const int duties = arguments.size() == 1 ? 1 : Truncated<int>(std::nearbyint(ToNumber(arguments[1]->Eval(scope))));
    if (duties == 0)
      engine::LogWarning("Delay invoked with zero delay value");
    else
      DelayedScript::Queue(expression, scope, duties);
    return duties != 0;
  }
  void Verify(const Scope& scope) const override {
    ExpectOneOrTwoArguments();
    // This includes the expression that is put off, so its mistakes show now and not when it is
    // due.
    VerifyAll(arguments, scope);
    DelayedScript::ExpectSavable(scope);
  }

  void ExpectOneOrTwoArguments() const {
    if (arguments.empty() || arguments.size() > 2)
      throw ScriptError("'Delay' extension has wrong number of params (given:{0}, needed:1-2)", arguments.size());
  }

  std::string expression;
};

// Takes its parts by reference and moves out of them, so the factories below pass their own
// by-value parameters, which are spent afterwards.
template <class Node>
Expr Make(auto&... parts) {
  return std::make_shared<Node>(std::move(parts)...);
}

}  // namespace

std::string Join(const Names& names, std::string_view separator) {
  std::string text;
  // The first name is known by its address, not its text, so equal names still get their
  // separators. Without names the result is empty.
  for (const std::string& name : names) text.append(&name == names.data() ? "" : separator).append(name);
  return text;
}

Expr MakeEmpty() {
  // Made once and shared; a second empty node would not compare equal and would stay in an
  // ExprList.
  static const Expr empty = MakeConst({});
  return empty;
}
Expr MakeConst(Value value) { return Make<Const>(value); }
Expr MakeExprList(Exprs statements) { return Make<ExprList>(statements); }
Expr MakeIdent(Names path) { return Make<Ident>(path); }
Expr MakeFuncCall(std::string name, Exprs arguments) { return Make<FuncCall>(name, arguments); }
Expr MakeAssignment(Names where, std::string op, Expr what) { return Make<Assignment>(where, op, what); }
Expr MakeComparison(Expr first, std::string op, Expr second) { return Make<Comparison>(first, op, second); }
Expr MakeArithmetic(Expr first, std::string op, Expr second) { return Make<Arithmetic>(first, op, second); }
Expr MakeVariant(Exprs weights, Exprs values) { return Make<Variant>(weights, values); }
Expr MakeRange(Expr from, Expr to) { return Make<Range>(from, to); }
Expr MakeIf(Exprs arguments) { return Make<If>(arguments); }
Expr MakeList(Exprs arguments) { return Make<List>(arguments); }
Expr MakeDelay(Exprs arguments, std::string expression) { return Make<Delay>(arguments, expression); }

}  // namespace corvantis::ScriptNodes
