// The language in which content behaves:
//   chance = [20, 40]; tags += rain; If($dutyNumber > Limit(), Delay(SendMail(mail_late), 2), SendMail(mail_early))
// A bare word is a text, $name reads a member, numbers are floats. Scripts reach what the objects of their scope
// describe: members, properties, and the functions marked engine::CALLABLE.
//   RunScript({engine::Value::Of(&mail)}, mail.properties);
#pragma once
#include <string>
#include <string_view>

#include "script/expr.h"

namespace corvantis {

// Parses, verifies and evaluates. What can't be parsed or verified throws; see also IsError.
engine::Value RunScript(const Scope& scope, std::string_view text);
engine::Value RunParsed(const Scope& scope, const IExpr& script);

// Logs both kinds of failure, with the script's owner ("objective") and its id, and gives none after an exception.
// The last object of the scope is named as the one that it ran for.
// The script may replace its own text and the id, so these are copies.
engine::Value ExecScript(const Scope& scope, std::string text, std::string_view owner, std::string id);

// A script of the content that runs often, parsed when it is loaded where the settings say so.
struct ExprParsedOrRaw {
  static constexpr const char* typeName = "ExprParsedOrRaw";
  static void Describe(engine::Members<ExprParsedOrRaw>& members);  // files hold its text

  // One that can't be parsed is logged now, and throws whenever it is run.
  static ExprParsedOrRaw Make(std::string id, std::string text);
  engine::Value Run(const Scope& scope) const;
  ExprParsedOrRaw operator+(std::string_view more) const { return Make(id, raw + std::string(more)); }
  std::string ToString() const;

  std::string id;  // where it comes from
  std::string raw;
  Expr parsed = {};
};

}  // namespace corvantis
