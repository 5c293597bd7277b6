/*
 * Moves data between typed places in memory, values that know their own type, and text. Read makes
 * a Value from a place, Write stores one where the target type accepts it, and ToText and FromText
 * do the same for written forms. They choose their way by the type's kind, and Write hands text on
 * to FromText, so both follow the same rules for enumerators and ranges. A misfit is reported by
 * returning false; ThrowMisfit puts one into words.
 */
#include "engine/base/value.h"

#include <bit>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include "engine/base/ignorecase.h"
#include "engine/text/number.h"
#include "engine/text/words.h"

namespace engine {
namespace {

// Tables are indexed by enumerators. Those that are single bits (1, 2, 4 …) are flags and combine.
bool IsEnumerator(const std::vector<Enumerator>& enumerators, int64_t value) {
  // One enumerator with several bits turns flags into -1, which rules out combining for the whole
  // table. 1, 2 and 4 give 7, so 6 passes and 8 does not. 0, 1 and 2 give only 3, so the value 3
  // is refused as lying past the table.
  int64_t flags = 0;
  for (const Enumerator& enumerator : enumerators) {
    if (enumerator.value == value) return true;
    flags |= std::popcount(static_cast<uint64_t>(enumerator.value)) <= 1 ? enumerator.value : -1;
  }
  return enumerators.empty() || (flags >= 7 && (value & ~flags) == 0);
}

bool WriteInteger(const Type& type, void* place, int64_t value) {
  if (!IsEnumerator(type.enumerators, value)) return false;
  const int bits = static_cast<int>(type.size) * 8;
  // The limits can't be computed this way for 64 bits, where the shifts would overflow. One signed
  // byte gets -128 to 127, one unsigned byte 0 to 255.
  if (bits < 64) {
    const int64_t low = type.isSigned ? -(int64_t{1} << (bits - 1)) : 0;
    const int64_t high = (int64_t{1} << (type.isSigned ? bits - 1 : bits)) - 1;
    if (value < low || value > high) return false;
  }
  // Copies the low bytes, which come first on little-endian machines; ReadInteger relies on the
  // same order.
  std::memcpy(place, &value, type.size);
  return true;
}

double ReadFloat(const Type& type, const void* place) {
  return type.size == sizeof(float) ? *static_cast<const float*>(place) : *static_cast<const double*>(place);
}

bool WriteFloat(const Type& type, void* place, double value) {
  if (type.size == sizeof(float))
    *static_cast<float*>(place) = static_cast<float>(value);
  else
    *static_cast<double*>(place) = value;
  return true;
}

template <class N>
bool Parse(std::string_view text, N& number) {
  // The number keeps its old value when the text can't be read.
  const std::optional<N> read = ToNumber<N>(text);
  if (read) number = *read;
  return read.has_value();
}

bool WriteBool(void* place, std::string_view text) {
  const bool truth = text == "1" || EqualIgnoringCase(text, "true");
  if (!truth && text != "0" && !EqualIgnoringCase(text, "false")) return false;
  *static_cast<bool*>(place) = truth;
  return true;
}

}  // namespace

int64_t ReadInteger(const Type& type, const void* place) {
  int64_t value = 0;
  std::memcpy(&value, place, type.size);
  const int unused = 64 - static_cast<int>(type.size) * 8;
  // Extends the sign: a signed byte of 0xFF is first read as 255, then moved up by 56 bits and
  // back down, which gives -1.
  if (type.isSigned && unused) value = static_cast<int64_t>(static_cast<uint64_t>(value) << unused) >> unused;
  return value;
}

Value::Value(const Type& type, std::shared_ptr<void> pointer, bool isConst) {
  // A null pointer makes a value that is none, whatever its type.
  if (!pointer) return;
  if (!type.exact) {
    data = Object{&type, std::move(pointer), isConst};
    return;
  }
  // As its own class, so that members of derived classes are found.
  const auto [exact, start] = type.exact(pointer.get());
  // A derived class that was never registered gives no exact type, so the declared one is kept.
  // Otherwise the pointer moves to the start of the whole object and still shares its ownership.
  data = exact ? Object{exact, std::shared_ptr<void>(pointer, start), isConst}
               : Object{&type, std::move(pointer), isConst};
}

Value Value::Read(const Type& type, const void* place, bool isConst) {
  switch (type.kind) {
    case Kind::BOOL:
      return *static_cast<const bool*>(place);
    case Kind::INT:
      // Unsigned 32-bit numbers go the wide way too: 3000000000 would not fit int32_t.
      if (type.size > 4 || (type.size == 4 && !type.isSigned)) return ReadInteger(type, place);
      return static_cast<int32_t>(ReadInteger(type, place));
    case Kind::FLOAT:
      if (type.size == sizeof(float)) return *static_cast<const float*>(place);
      return *static_cast<const double*>(place);
    case Kind::TEXT:
      return *static_cast<const std::string*>(place);
    case Kind::ENUM:
      // Enumerators are copied into an object of their own type, so that their names can still be
      // found and the value doesn't depend on the place.
      return Value(type, type.Copy(place));
    case Kind::OPTIONAL: {
      const void* content = type.content(place);
      return content ? Read(type.element(), content, isConst) : Value();
    }
    case Kind::SHARED:
    case Kind::WEAK:
    case Kind::REFERENCE:
      return Value(type.element(), type.get(place), isConst);
    case Kind::LIST:
    case Kind::MAP:
    case Kind::CLASS:
      // Points at the place without owning it, so the place must outlive the value. Its use count
      // of 0 is how Write recognises such objects.
      return Value(type, std::shared_ptr<void>(std::shared_ptr<void>(), const_cast<void*>(place)), isConst);
  }
  return {};
}

bool Value::Write(const Type& type, void* place) const {
  if (type.kind == Kind::OPTIONAL) {
    if (!IsNone()) return Write(type.element(), type.emplace(place));
    type.clear(place);
    return true;
  }
  // Only pointers and references have `set`. They come before the other cases because they take
  // the object itself, where a class further down takes a copy of its contents.
  if (type.set) {
    if (IsNone()) {
      type.clear(place);
      return true;
    }
    const Object* object = If<Object>();
    const std::shared_ptr<void> part = object ? object->type->Cast(object->pointer, type.element()) : nullptr;
    // Shared owners can't be made from an object that someone else keeps.
    if (!part || object->isConst || (type.kind != Kind::REFERENCE && part.use_count() == 0)) return false;
    type.set(place, part);
    return true;
  }
  if (const std::string* text = If<std::string>()) return FromText(type, place, *text);
  // Truth values and numbers don't mix: true fits no integer, and the number 1 fits no bool,
  // though the text "1" does.
  if (const bool* truth = If<bool>()) {
    if (type.kind != Kind::BOOL) return false;
    *static_cast<bool*>(place) = *truth;
    return true;
  }
  if (const Object* object = If<Object>()) {
    // A derived object can be written to a place of its base type; only the base part is copied.
    void* part = object->type->Cast(object->pointer.get(), type);
    if (!part || !type.assign) return false;
    type.assign(place, part);
    return true;
  }
  if (IsNone()) return false;
  const bool whole = If<int32_t>() || If<int64_t>();
  const int64_t integer = If<int32_t>() ? *If<int32_t>() : If<int64_t>() ? *If<int64_t>() : 0;
  // None, text, truth values and objects have been dealt with above, so what is not whole here is
  // a float or a double.
  const double real = whole ? static_cast<double>(integer) : If<float>() ? *If<float>() : *If<double>();
  if (type.kind == Kind::FLOAT) return WriteFloat(type, place, real);
  if (type.kind != Kind::INT && type.kind != Kind::ENUM) return false;
  if (whole) return WriteInteger(type, place, integer);
  // 2.0 is accepted for an integer, 2.5 is not, and NaN fails the first comparison. The bound
  // comes before the cast, which is undefined for numbers outside int64_t.
  return real == std::trunc(real) && std::abs(real) < 0x1p63 && WriteInteger(type, place, static_cast<int64_t>(real));
}

const Type* Value::GetType() const {
  // The cases follow the order of the alternatives in `data`; changing that order means changing
  // these numbers.
  switch (data.index()) {
    case 0:
      return nullptr;
    case 1:
      return &TypeOf<bool>();
    case 2:
      return &TypeOf<int32_t>();
    case 3:
      return &TypeOf<int64_t>();
    case 4:
      return &TypeOf<float>();
    case 5:
      return &TypeOf<double>();
    case 6:
      return &TypeOf<std::string>();
    default:
      return If<Object>()->type;
  }
}

std::string Value::ToText() const {
  if (IsNone()) return "none";
  if (const std::string* text = If<std::string>()) return *text;
  if (const Object* object = If<Object>())
    return HasTextForm(*object->type) ? engine::ToText(*object->type, object->pointer.get())
                                      : std::string(object->type->name);
  return std::visit(
      [](const auto& value) -> std::string {
        using V = std::remove_cvref_t<decltype(value)>;
        // Only numbers and truth values get this far, but the visitor has to compile for the other
        // alternatives as well.
        if constexpr (std::is_arithmetic_v<V>)
          return engine::ToText(TypeOf<V>(), &value);
        else
          return {};
      },
      data);
}

// Relies on the order of Kind, in which BOOL to ENUM stand first.
bool HasTextForm(const Type& type) { return type.kind <= Kind::ENUM || type.toText; }

std::string ToText(const Type& type, const void* place) {
  switch (type.kind) {
    case Kind::BOOL:
      return *static_cast<const bool*>(place) ? "true" : "false";
    case Kind::INT:
      // Read as int64_t, the upper half of the range would come out negative.
      if (!type.isSigned && type.size == 8) return ToText(*static_cast<const uint64_t*>(place));
      return ToText(ReadInteger(type, place));
    case Kind::FLOAT:
      // A float keeps its own overload, because 0.1f widened to double is 0.10000000149 and a bit
      // more.
      return type.size == sizeof(float) ? ToText(*static_cast<const float*>(place)) : ToText(ReadFloat(type, place));
    case Kind::TEXT:
      return *static_cast<const std::string*>(place);
    case Kind::ENUM:
      return NameOf(type.enumerators, ReadInteger(type, place));
    default:
      return type.toText ? type.toText(place) : std::string();
  }
}

bool FromText(const Type& type, void* place, std::string_view text) {
  // Text is stored as it stands, blanks included, and a class with its own conversion also gets it
  // untrimmed.
  if (type.kind == Kind::TEXT) {
    *static_cast<std::string*>(place) = text;
    return true;
  }
  if (type.fromText) return type.fromText(place, text);
  text = Trimmed(text);
  int64_t integer = 0;
  double real = 0;
  switch (type.kind) {
    case Kind::BOOL:
      return WriteBool(place, text);
    case Kind::INT:
      // Parsed directly, since numbers from 2^63 up don't fit the int64_t used for the other
      // widths.
      if (!type.isSigned && type.size == 8) return Parse(text, *static_cast<uint64_t*>(place));
      return Parse(text, integer) && WriteInteger(type, place, integer);
    case Kind::FLOAT:
      // As single precision from the start: twice rounded can differ.
      if (type.size == sizeof(float)) return Parse(text, *static_cast<float*>(place));
      return Parse(text, real) && WriteFloat(type, place, real);
    case Kind::ENUM:
      // Names are tried first, in exact spelling. A combination of flags can be given as its
      // number, such as 6 for 2 and 4, which WriteInteger then checks.
      if (const auto value = ValueNamed(type.enumerators, text)) return WriteInteger(type, place, *value);
      return Parse(text, integer) && WriteInteger(type, place, integer);
    default:
      return false;
  }
}

std::string NameOfType(const Type& type) {
  switch (type.kind) {
    case Kind::BOOL:
      return "truth value";
    case Kind::INT:
      return "whole number";
    case Kind::FLOAT:
      return "number";
    case Kind::TEXT:
      return "text";
    case Kind::ENUM:
      return NamesOf(type.enumerators);
    case Kind::LIST:
      return "list of " + NameOfType(type.element());
    case Kind::MAP:
      return "map";
    case Kind::CLASS:
      return std::string(type.name);
    default:
      // Optionals, pointers and references are called by what they hold.
      return NameOfType(type.element());
  }
}

// Doesn't return. The text "abc" for an integer gives: "abc" is no whole number.
void ThrowMisfit(const Value& value, const Type& wanted) {
  throw std::invalid_argument("\"" + value.ToText() + "\" is no " + NameOfType(wanted));
}

}  // namespace engine
