/*
 * Lets scripts read, set and add to what described objects hold, by paths of names. ReadPath
 * follows a path one name at a time through ReadMember. SetPath reads as far as the last name's
 * parent and leaves the rest to SetMember, which converts the value to the declared type.
 * AddToPath reads the current value first, then appends to it, calls its Add function, or computes
 * a sum that goes back through SetPath.
 */
#include "script/scriptvalues.h"

#include <cmath>
#include <limits>

#include "engine/base/chance.h"
#include "script/scripterror.h"

namespace corvantis {

using engine::Kind;
using engine::Type;
using engine::TypeOf;
using engine::Value;

namespace {

enum class ExpressionStatus { ERROR };
ENUMERATORS(ExpressionStatus, ERROR)

const engine::Member* FindMember(const Type& type, std::string_view name) {
  const engine::Member* member = type.FindMember(name);
  // A secret member counts as absent, so a lookup goes on to properties and dictionary entries.
  return member && !member->secret ? member : nullptr;
}

bool IsDictionary(const Type& type) { return type.kind == Kind::MAP && type.key().kind == Kind::TEXT; }

// A part keeps its whole alive, which may be the result of a property. What a pointer leads to may be anybody's, such
// as the player's staff, and is for reading alone; a class offers as a property what scripts may write to.
Value ReadPart(const Value::Object& whole, const Type& type, const void* place) {
  if (&type == &TypeOf<Value>()) return *static_cast<const Value*>(place);
  // The pointer made here aims at the part but shares the whole's count. Where the whole has no
  // owner, the part's count is 0 too, and Lasts tells by that.
  if (type.kind == Kind::CLASS || type.kind == Kind::LIST || type.kind == Kind::MAP)
    return Value(type, std::shared_ptr<void>(whole.pointer, const_cast<void*>(place)), whole.isConst);
  return Value::Read(type, place, whole.isConst || type.get);
}

Value ReadProperty(const Value::Object& whole, const engine::Property& property) {
  Value value = property.get(whole.pointer.get());
  // Only ever adds the mark: a const whole makes the object const, while a writable whole leaves a
  // mark that the property set itself.
  if (auto* object = std::get_if<Value::Object>(&value.data)) object->isConst |= whole.isConst;
  return value;
}

Value ReadMember(const Value::Object& object, const std::string& name) {
  const Type& type = *object.type;
  if (const engine::Member* member = FindMember(type, name))
    return ReadPart(object, member->type(), member->In(object.pointer.get()));
  if (const engine::Property* property = type.FindProperty(name)) return ReadProperty(object, *property);
  // Dictionary entries come last, so a key named like a member or property is hidden by it.
  // Without a match the error value stays.
  Value found = ErrorValue();
  if (IsDictionary(type))
    type.visit(object.pointer.get(), [&](const void* key, const void* value) {
      if (*static_cast<const std::string*>(key) == name) found = ReadPart(object, type.element(), value);
    });
  return found;
}

bool ToBoolean(const std::string& text) {
  bool truth = false;
  // A text with a 0 or 1 in it is refused before FromText sees it. Bare numbers in scripts are
  // floats and take the other branch of Convert.
  if (text.find_first_of("01") != text.npos || !engine::FromText(TypeOf<bool>(), &truth, text))
    throw ScriptError("'{0}' is no truth value", text);
  return truth;
}

Value ToEnumerator(const std::string& name, const Type& type) {
  const std::shared_ptr<void> enumerator = type.create();
  if (!engine::FromText(type, enumerator.get(), name))
    throw ScriptError("'{0}' is none of {1}", name, engine::NameOfType(type));
  return Value(type, enumerator);
}

// None where it doesn't convert.
Value Convert(const Value& value, const Type& declared) {
  const Type& type = ScriptType(declared);
  if (value.GetType() == &type) return value;
  // For a bool, 0.3 gives true about three times in ten, drawn anew on each call; 20 gives true
  // and -1 gives false without a draw.
  if (const float* number = value.If<float>()) {
    // A fraction is the chance of "true".
    if (type.kind == Kind::BOOL) return *number > 1 || (*number >= 0 && engine::Chance().Value() < *number);
    if (&type == &TypeOf<int32_t>()) return Truncated<int32_t>(*number);
    if (&type == &TypeOf<int64_t>()) return Truncated<int64_t>(*number);
  } else if (const std::string* text = value.If<std::string>()) {
    if (type.kind == Kind::BOOL) return ToBoolean(*text);
    if (type.kind == Kind::ENUM) return ToEnumerator(*text, type);
  }
  // Reached, for example, by a text meant for an int member or a whole number meant for a bool.
  return {};
}

// The game may be walking through its lists and maps of objects while a script runs.
bool IsForScripts(const Type& type) {
  // Relies on the order of Kind's enumerators: a list is open to scripts if its element's kind
  // comes no later than ENUM.
  return type.kind != Kind::MAP && (type.kind != Kind::LIST || type.element().kind <= Kind::ENUM);
}

// Null for anything but a list that a script may let grow.
const Value::Object* AsList(const Value& value) {
  const Value::Object* object = value.If<Value::Object>();
  // Append needs removeLast to take back a slot that it couldn't fill.
  const bool grows = object && object->type->kind == Kind::LIST && object->type->removeLast;
  return grows && !object->isConst && IsForScripts(*object->type) ? object : nullptr;
}

bool TakesItem(const Value::Object& list, const Value& item) {
  return item.GetType() == &ScriptType(list.type->element());
}

void Append(const Value::Object& list, const Value& item) {
  const Type& element = list.type->element();
  // Nothing is converted here: the item must already have the element's script type, so a float
  // misfits a list of whole numbers.
  if (!TakesItem(list, item)) engine::ThrowMisfit(item, element);
  // The list grows before the item is written, so a refused item would leave an extra element
  // behind if the slot weren't removed before the throw.
  if (item.Write(element, list.type->append(list.pointer.get()))) return;
  list.type->removeLast(list.pointer.get());
  engine::ThrowMisfit(item, element);
}

// An object that its owner keeps is valid only as long as the script runs.
bool Lasts(const Value& value) { return !value.If<Value::Object>() || value.If<Value::Object>()->pointer.use_count(); }

// Tries a member, a property with a setter, a dictionary entry and last a list to be replaced; a
// value that one step can't take falls through to the next. For a list of texts, "tags = rain"
// fails as a member, since Convert has no way from text to list, and ends below with rain as the
// only item.
Value SetMember(const Value::Object& parent, const std::string& name, const Value& value) {
  const Type& type = *parent.type;
  void* object = parent.pointer.get();
  if (parent.isConst) return ErrorValue();
  // The converted value is returned, not the given one: 2.7 assigned to an int member stores 2 and
  // gives 2.
  if (const engine::Member* member = FindMember(type, name); member && IsForScripts(ScriptType(member->type())))
    if (const Value stored = Convert(value, member->type());
        !stored.IsNone() && stored.Write(member->type(), member->In(object)))
      return stored;
  if (const engine::Property* property = type.FindProperty(name); property && property->set)
    if (const Value stored = Convert(value, property->type()); !stored.IsNone()) {
      property->set(object, stored);
      return stored;
    }
  // The entry may outlive the script, so an object without shared ownership is refused.
  if (IsDictionary(type) && &type.element() == &TypeOf<Value>() && Lasts(value))
    return *static_cast<Value*>(type.insert(object, &name)) = value;
  const Value current = ReadMember(parent, name);
  const Value::Object* list = AsList(current);
  // Checked before the list is cleared, so that a misfit leaves its items alone.
  if (!list || !TakesItem(*list, value)) return ErrorValue();
  list->type->clear(list->pointer.get());
  Append(*list, value);
  return value;
}

// As the kind of number that `like` is; none where that is no number.
Value ToNumberLike(const Value& value, const Value& like) {
  if (like.If<float>()) return static_cast<float>(ToNumber(value));
  if (like.If<double>()) return ToNumber(value);
  // Adding rounds where assigning cuts off: 2.7 added to a whole number counts as 3.
  if (like.If<int32_t>()) return Truncated<int32_t>(std::nearbyint(ToNumber(value)));
  // A 64-bit number skips the way through double, which is exact only up to 2^53.
  if (like.If<int64_t>()) return value.If<int64_t>() ? value : Truncated<int64_t>(std::nearbyint(ToNumber(value)));
  return {};
}

// Whole numbers are computed as unsigned, because signed overflow is undefined: 2147483647 + 1
// wraps to -2147483648. Both operands must have the very same type, or this throws.
template <class N, class Computed = N>
Value SumAs(const Value& a, const Value& b, bool subtract) {
  if (!b.If<N>())
    throw ScriptError("Type mismatch for arithmetical operator -- {0} and {1}", ScriptTypeName(a.GetType()),
                      ScriptTypeName(b.GetType()));
  const Computed x = *a.If<N>(), y = *b.If<N>();
  return static_cast<N>(subtract ? x - y : x + y);
}

}  // namespace

const Value& ErrorValue() {
  static const Value error = Value::Of(ExpressionStatus::ERROR);
  return error;
}

bool IsError(const Value& value) { return value.GetType() == &TypeOf<ExpressionStatus>(); }

const Type& ScriptType(const Type& declared) {
  if (declared.kind == Kind::OPTIONAL || declared.get) return ScriptType(declared.element());
  if (declared.kind != Kind::INT) return declared;
  // An unsigned 32-bit number needs 64 bits, as its upper half doesn't fit int32_t; smaller ones
  // do fit.
  return declared.size > 4 || (declared.size == 4 && !declared.isSigned) ? TypeOf<int64_t>() : TypeOf<int32_t>();
}

std::string ScriptTypeName(const Type* type) {
  if (!type) return "none";
  const bool wide = (IsWhole(type) || IsFloating(type)) && type->size == 8;
  return (wide ? "64-bit " : "") + engine::NameOfType(*type);
}

bool IsWhole(const Type* type) { return type && type->kind == Kind::INT; }
bool IsFloating(const Type* type) { return type && type->kind == Kind::FLOAT; }

double ToNumber(const Value& value) {
  double number = 0;
  if (!value.Write(TypeOf<double>(), &number)) throw ScriptError("'{0}' is no number", value.ToText());
  return number;
}

template <class Whole>
Whole Truncated(double number) {
  // The limit is the negated minimum, a power of two that double holds exactly, unlike the maximum
  // of int64_t. For int32_t, 2147483647.9 passes as 2147483647 and 2147483648 throws. The negated
  // condition also catches NaN.
  const double whole = std::trunc(number), limit = -static_cast<double>(std::numeric_limits<Whole>::min());
  if (!(whole >= -limit && whole < limit)) throw ScriptError("{0} is too large for a whole number", number);
  return static_cast<Whole>(whole);
}
// The body stands only in this file, so other files can link just the kinds instantiated here.
template int32_t Truncated(double);
template int64_t Truncated(double);

Value ReadPath(const Value& object, MemberPath path) {
  Value current = object;
  for (const std::string& name : path) {
    const Value::Object* parent = current.If<Value::Object>();
    if (!parent) return ErrorValue();
    current = ReadMember(*parent, name);
  }
  return current;
}

Value SetPath(const Value& object, MemberPath path, const Value& value) {
  // The path needs at least one name, or size() - 1 would wrap. With exactly one, the parent is
  // the object itself.
  const Value parent = ReadPath(object, path.first(path.size() - 1));
  return parent.If<Value::Object>() ? SetMember(*parent.If<Value::Object>(), path.back(), value) : ErrorValue();
}

Value AddToPath(const Value& object, MemberPath path, const Value& value) {
  const Value current = ReadPath(object, path);
  if (const Value::Object* list = AsList(current)) {
    // An item that doesn't fit throws here, whereas SetMember answers with the error value.
    Append(*list, value);
    return value;
  }
  if (const Value::Object* collection = current.If<Value::Object>(); collection && !collection->isConst)
    if (const engine::Function* add = collection->type->FindFunction("Add")) {
      add->call(collection->pointer.get(), {value});
      return value;
    }
  // For a whole number of 5, adding the float 2 first makes it a whole 2, because Sum wants equal
  // types, and then stores 7.
  const Value added = ToNumberLike(value, current);
  return added.IsNone() ? ErrorValue() : SetPath(object, path, Sum(current, added, false));
}

Value Sum(const Value& a, const Value& b, bool subtract) {
  if (a.If<float>()) return SumAs<float>(a, b, subtract);
  if (a.If<double>()) return SumAs<double>(a, b, subtract);
  if (a.If<int32_t>()) return SumAs<int32_t, uint32_t>(a, b, subtract);
  if (a.If<int64_t>()) return SumAs<int64_t, uint64_t>(a, b, subtract);
  return ErrorValue();
}

}  // namespace corvantis
