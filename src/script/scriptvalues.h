// How scripts see described objects: their types, and their members by name.
#pragma once
#include <span>
#include <string>

#include "script/expr.h"

namespace corvantis {

using MemberPath = std::span<const std::string>;

// The type of the values that a member or parameter declared like this holds: a pointer counts as its object.
const engine::Type& ScriptType(const engine::Type& declared);
std::string ScriptTypeName(const engine::Type* type);
bool IsWhole(const engine::Type* type);
bool IsFloating(const engine::Type* type);

// A number of any of the four kinds, or a text that holds one. Throws ScriptError for anything else.
double ToNumber(const engine::Value& value);
// Without its fraction. Throws ScriptError where Whole can't hold it.
template <class Whole>
Whole Truncated(double number);

// All of these give the error value where the object has no such member or it doesn't take the value.
engine::Value ReadPath(const engine::Value& object, MemberPath path);
engine::Value SetPath(const engine::Value& object, MemberPath path, const engine::Value& value);
// Appends to a list, adds to a number.
engine::Value AddToPath(const engine::Value& object, MemberPath path, const engine::Value& value);

// Of two numbers of one type; the error value for other types. Whole numbers wrap.
engine::Value Sum(const engine::Value& a, const engine::Value& b, bool subtract);

}  // namespace corvantis
