// The nodes that the parser makes. Operators are given as scripts write them.
#pragma once
#include <string>
#include <vector>

#include "script/expr.h"

namespace corvantis::ScriptNodes {

using Names = std::vector<std::string>;
std::string Join(const Names& names, std::string_view separator);

Expr MakeEmpty();
Expr MakeConst(engine::Value value);
Expr MakeExprList(Exprs statements);                           // a; b
Expr MakeIdent(Names path);                                    // $a.b
Expr MakeFuncCall(std::string name, Exprs arguments);          // F(a, b)
Expr MakeAssignment(Names where, std::string op, Expr what);   // a.b += 1
Expr MakeComparison(Expr first, std::string op, Expr second);  // a <= b
Expr MakeArithmetic(Expr first, std::string op, Expr second);  // a - b
Expr MakeVariant(Exprs weights, Exprs values);                 // [1:a|3:b]
Expr MakeRange(Expr from, Expr to);                            // [1, 5]
Expr MakeIf(Exprs arguments);                                  // If(condition, then, else)
Expr MakeList(Exprs arguments);                                // L(a, b)
// Delay(expression, duties). The expression is put off as its text, which a save can hold.
Expr MakeDelay(Exprs arguments, std::string expression);

}  // namespace corvantis::ScriptNodes
