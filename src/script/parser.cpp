/*
 * Turns script text into a tree of nodes by recursive descent with one token of lookahead.
 * ParseScript checks the length, evens out the parentheses and runs a Parser, whose rules call
 * each other from the loosest binding to the tightest: Statements, Comparison, Term, Primary. This
 * settles just the grammar; whether names exist and types fit is left to the nodes' Verify.
 */
#include "script/parser.h"

#include <boost/algorithm/string/replace.hpp>

#include "engine/text/longesttext.h"
#include "engine/text/number.h"
#include "script/lexer.h"
#include "script/nodes.h"
#include "script/scripterror.h"

namespace corvantis {
namespace {

using namespace ScriptNodes;

// Scripts come from mods and saves too: deeper ones could exhaust the stack.
constexpr int MAX_NESTING = 200;

// Operators group to the right, and only braces group otherwise.
class Parser {
 public:
  Parser(std::string_view text, ScriptUse use) : lexer_(text), token_(lexer_.Next()), use_(use) {}

  Expr Script() {
    Expr script = Statements();
    if (token_.type != TokenType::END)
      throw ScriptError("Unexpected token {0} [v = '{1}'], expected of type {2}", TokenTypeName(token_.type),
                        token_.value, TokenTypeName(TokenType::END));
    return script;
  }

 private:
  Expr Statements() {
    Exprs statements = {Comparison()};
    while (Accept(";")) statements.push_back(Comparison());
    // A single statement stays unwrapped, so an argument such as {'a'} is still the constant
    // itself.
    return statements.size() == 1 ? statements.front() : MakeExprList(std::move(statements));
  }

  Expr Comparison() {
    // Calls, brackets, braces and assignments all reach their inner expressions through this rule,
    // so its Nested counts their depth.
    Expr first = Nested(&Parser::Term);
    if (token_.type != TokenType::COMPARISON) return first;
    std::string op(Take());
    return MakeComparison(std::move(first), std::move(op), Nested(&Parser::Comparison));
  }

  // Grouping to the right matters for minus: 5 - 2 - 1 is 5 - {2 - 1} = 4, while {5 - 2} - 1 gives
  // 2.
  Expr Term() {
    Expr first = Primary();
    if (token_.type != TokenType::ARITHMETIC) return first;
    std::string op(Take());
    return MakeArithmetic(std::move(first), std::move(op), Nested(&Parser::Term));
  }

  Expr Primary() {
    if (token_.type == TokenType::NUMBER) return Number();
    if (token_.type == TokenType::TEXT) return AfterPath(Path());
    if (Accept("[")) return Choice();
    if (Accept("$")) return MakeIdent(Path());
    if (Accept("{")) return ClosedBy("}", Statements());
    // The token is left for the caller. This lets "", "a;" and "{}" parse.
    if (token_.type == TokenType::END || token_.value == "}" || token_.value == ";") return MakeEmpty();
    throw Unexpected();
  }

  Expr Number() {
    const std::optional<float> number = engine::ToNumber<float>(token_.value);
    if (!number) throw Unexpected();
    Take();
    // A number is a float even when written whole, which is what the bounds in [1, 5] and the
    // weights in [1:a] have to be.
    return MakeConst(*number);
  }

  // A word by itself is a text, not a variable.
  Expr AfterPath(Names path) {
    if (token_.type == TokenType::ASSIGNMENT) {
      ExpectActing();
      std::string op(Take());
      return MakeAssignment(std::move(path), std::move(op), Comparison());
    }
    return Accept("(") ? Call(std::move(path.front())) : MakeConst(Join(path, "."));
  }

  Expr Call(std::string name) {
    Exprs arguments;
    // Tokens point into one source, so the text from here to the token after the first argument is
    // that argument as written. In Delay(F(a), 2) it is F(a).
    const char *start = token_.value.data(), *endOfFirst = start;
    if (token_.value != ")") {
      arguments.push_back(Comparison());
      endOfFirst = token_.value.data();
      while (Accept(",")) arguments.push_back(Comparison());
    }
    Expect(")");
    if (name == "Delay") ExpectActing();
    // These names belong to the language: a function called Delay, If or L in the scope can't be
    // reached.
    if (name == "Delay") return MakeDelay(std::move(arguments), std::string(start, endOfFirst));
    if (name == "If") return MakeIf(std::move(arguments));
    if (name == "L") return MakeList(std::move(arguments));
    return MakeFuncCall(std::move(name), std::move(arguments));
  }

  Expr Choice() {
    Expr first = Comparison();
    // The token after the first expression decides: a comma makes a range, a colon a weighted
    // choice.
    if (Accept(",")) return ClosedBy("]", MakeRange(std::move(first), Comparison()));
    if (!Accept(":")) throw Unexpected();
    Exprs weights = {first}, values = {Comparison()};
    while (Accept("|")) {
      weights.push_back(ClosedBy(":", Comparison()));
      values.push_back(Comparison());
    }
    return ClosedBy("]", MakeVariant(std::move(weights), std::move(values)));
  }

  Names Path() {
    Names path = {Unquoted(Take())};
    while (Accept(".")) {
      if (token_.type != TokenType::TEXT) throw ScriptError("Unexpected token {0}", token_.value);
      path.push_back(Unquoted(Take()));
    }
    return path;
  }

  static std::string Unquoted(std::string_view text) {
    // A token that begins with a quote ends with one too, so the length is at least 2 and ''
    // becomes an empty text.
    return std::string(text.starts_with('\'') ? text.substr(1, text.size() - 2) : text);
  }

  Expr Nested(Expr (Parser::*rule)()) {
    // Chains count as well because they group to the right: a plain sum may have 200 terms, and
    // the 201st throws. The depth isn't restored then, as the exception ends the parse.
    if (++depth_ > MAX_NESTING) throw ScriptError("The script is nested more than {0} deep", MAX_NESTING);
    Expr expr = (this->*rule)();
    --depth_;
    return expr;
  }

  std::string_view Take() {
    if (token_.type == TokenType::END) throw ScriptError("Unexpected EOF");
    // The next token is read at once, so a symbol that the lexer refuses throws while the one
    // before it is taken.
    return std::exchange(token_, lexer_.Next()).value;
  }
  bool Accept(std::string_view value) {
    // Quotes are part of a token's value, so the text ';' is never taken for the separator.
    if (token_.value != value) return false;
    Take();
    return true;
  }
  void Expect(std::string_view value) {
    if (!Accept(value)) throw ScriptError("Unexpected token {0}, expected {1}", token_.value, value);
  }
  void ExpectActing() const {
    if (use_ != ScriptUse::ACTING) throw ScriptError("This expression may only read");
  }
  // The expression is an argument and thus parsed before the closing token is expected here.
  Expr ClosedBy(std::string_view value, Expr expr) {
    Expect(value);
    return expr;
  }
  ScriptError Unexpected() const {
    return ScriptError("Unexpected token [type: {0}] value = {1}", TokenTypeName(token_.type), token_.value);
  }

  // Must stay declared before token_, whose initializer already reads from it.
  Lexer lexer_;
  Token token_;
  ScriptUse use_;
  int depth_ = 0;
};

}  // namespace

Expr ParseScript(std::string_view text, ScriptUse use) {
  if (text.size() > engine::LONGEST_TEXT) throw ScriptError("The script has {0} bytes", text.size());
  std::string plain(text);
  // Translators type the full-width ones.
  boost::replace_all(plain, "\uff08", "(");
  // Runs ahead of the lexer, so quoted texts are changed too.
  boost::replace_all(plain, "\uff09", ")");
  // The tokens point into plain, but the nodes copy what they keep, so the tree may outlive it.
  return Parser(plain, use).Script();
}

}  // namespace corvantis
