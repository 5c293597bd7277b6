/*
 * Writes described objects as JSON by walking value and type together, with rapidjson's compact or
 * indented writer underneath. In graphs an object is written in full where an owning pointer first
 * meets it, and other places get a null whose position is marked. References keeps these marks
 * along with the starts of objects, and at the end of Run it turns the buffer into the final text.
 * Records have no identities: they are written in full each time, and a null pointer becomes a
 * record of zeros.
 */
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/value.h"
#include "engine/data/json.h"
#include "engine/data/references.h"
#include "engine/text/number.h"

namespace engine {
namespace {

// Objects that pointers can share; lists, texts and the like are written in full wherever they are met.
bool HasIdentity(const Type& type) { return type.kind == Kind::CLASS && !type.toText; }

// Growing copies what is there: each graph begins with room for the longest yet. Records are small.
std::atomic<size_t> longest = 0;

template <class Out>
class Writer {
 public:
  Writer(bool plain, Problems& problems) : plain_(plain), problems_(problems) {
    // Decided at compile time, since the compact writer has no SetIndent and the calls wouldn't
    // compile for it.
    if constexpr (IS_INDENTED) {
      out_.SetIndent('\t', 1);
      out_.SetFormatOptions(rapidjson::kFormatSingleLineArray);
    }
  }

  std::string Run(const Type& type, const void* place) {
    // So that what it holds can refer to it.
    if (HasIdentity(type))
      WriteObject(type, const_cast<void*>(place));
    else
      Write(type, place);
    // Another thread may store a smaller value in between. That costs at most some copying, as the
    // number is just an estimate of the room needed.
    if (!plain_) longest = std::max(longest.load(), buffer_.GetSize());
    return references_.Resolve({buffer_.GetString(), buffer_.GetSize()});
  }

 private:
  static constexpr bool IS_INDENTED = requires(Out & out) { out.SetIndent('\t', 1); };

  void Write(const Type& type, const void* place) {
    if (type.toText) return WriteText(type.toText(place));
    switch (type.kind) {
      case Kind::BOOL:
        out_.Bool(*static_cast<const bool*>(place));
        break;
      case Kind::INT:
        type.isSigned ? out_.Int64(ReadInteger(type, place)) : out_.Uint64(ReadInteger(type, place));
        break;
      case Kind::FLOAT:
        return type.size == sizeof(float) ? WriteNumber(*static_cast<const float*>(place))
                                          : WriteNumber(*static_cast<const double*>(place));
      case Kind::TEXT:
        return WriteText(*static_cast<const std::string*>(place));
      case Kind::ENUM:
        return WriteEnumerator(type, ReadInteger(type, place));
      case Kind::OPTIONAL:
        if (const void* content = type.content(place)) return Write(type.element(), content);
        out_.Null();
        break;
      case Kind::SHARED:
      case Kind::WEAK:
      case Kind::REFERENCE:
        return WritePointer(type, place);
      case Kind::LIST:
      case Kind::MAP:
      case Kind::CLASS:
        // Where Enter refuses, it has already written null in place of the value, so the text
        // stays valid JSON.
        if (!Enter()) return;
        if (type.json)
          WriteKnownList(type, place);
        else if (type.kind == Kind::LIST)
          WriteList(type, place);
        else if (type.kind == Kind::MAP)
          WriteMap(type, place);
        else
          WriteMembers(type, place, nullptr);
        --depth_;
    }
  }

  void WriteText(std::string_view text) { out_.String(text.data(), static_cast<rapidjson::SizeType>(text.size())); }
  void WriteName(std::string_view name) { out_.Key(name.data(), static_cast<rapidjson::SizeType>(name.size())); }

  template <class N>
  void WriteNumber(N number) {
    // JSON has none for the infinities and NaN.
    if (!std::isfinite(number)) return WriteText(ToText(number));
    char digits[32];
    // Gives the shortest digits that read back as the same number in its own precision: the float
    // 0.1 becomes 0.1 and not 0.10000000149. At most 24 characters are needed for a double.
    const char* end = std::to_chars(digits, std::end(digits), number).ptr;
    out_.RawValue(digits, end - digits, rapidjson::kNumberType);
  }

  void WriteEnumerator(const Type& type, int64_t value) {
    if (!plain_)
      for (const Enumerator& enumerator : type.enumerators)
        if (enumerator.value == value) return WriteText(enumerator.name);
    out_.Int64(value);
  }

  void WriteList(const Type& type, const void* place) {
    const Type& element = type.element();
    out_.StartArray();
    for (size_t i = 0, count = type.count(place); i < count; ++i) Write(element, type.at(const_cast<void*>(place), i));
    out_.EndArray();
  }

  // A list that remembers its text. Only one that stands alone can be copied: without objects that others may refer to.
  void WriteKnownList(const Type& type, const void* place) {
    // Remembered text is for compact graphs: records write enumerators differently, and
    // indentation depends on the depth.
    if (plain_ || IS_INDENTED) return WriteList(type, place);
    std::string& json = type.json(place);
    // Text that is there is written without a look at the list, so it has to be emptied whenever
    // the list changes.
    if (!json.empty()) {
      out_.RawValue("", 0, rapidjson::kArrayType);  // what separates it from its neighbour
      std::ranges::copy(json, buffer_.Push(json.size()));
      return;
    }
    const size_t marks = references_.MarkCount(), before = buffer_.GetSize();
    WriteList(type, place);
    // Marks belong to positions in this buffer and would be lost in a copy. With problems nothing
    // is remembered either, or the next writing would no longer report them.
    if (references_.MarkCount() > marks || !problems_.empty()) return;
    const std::string_view written(buffer_.GetString() + before, buffer_.GetSize() - before);
    // The writer may have put a separator first: of ",[1,2]" only "[1,2]" is kept.
    json = written.substr(written.find('['));
  }

  void WriteMap(const Type& type, const void* place) {
    const Type &keys = type.key(), &values = type.element();
    // With a text form the keys become names, as in {"3": ...}; without one each entry is a pair,
    // as in [[key, value], ...]. ReadMap takes both.
    const bool named = HasTextForm(keys);
    if (named)
      out_.StartObject();
    else
      out_.StartArray();
    type.visit(place, [&](const void* key, const void* value) {
      if (named) {
        WriteName(ToText(keys, key));
        return Write(values, value);
      }
      out_.StartArray();
      Write(keys, key);
      Write(values, value);
      out_.EndArray();
    });
    if (named)
      out_.EndObject();
    else
      out_.EndArray();
  }

  void WritePointer(const Type& type, const void* place) {
    const Type& element = type.element();
    const std::shared_ptr<void> object = type.get(place);
    if (!object) {
      if (plain_)
        WriteZeros(element);
      else
        out_.Null();
    } else if (!HasIdentity(element))
      Write(element, object.get());
    else if (type.kind == Kind::SHARED)
      WriteObject(element, object.get());
    else
      WriteReference(element, object.get());
  }

  void WriteObject(const Type& declared, void* place) {
    if (plain_) {
      // Nothing here notices a record that holds itself. It goes on until Enter refuses at the
      // nesting limit, and that error makes WriteRecord throw.
      if (Enter()) WriteMembers(declared, place, nullptr), --depth_;
      return;
    }
    const auto [type, object] = ExactOf(declared, place);
    // Goes by the exact class and address, so that pointers to a base and to the derived class
    // count as one object. It is entered before its members are written: if A holds B and B holds
    // A, the inner A becomes a reference and the walk ends.
    const auto [index, first] = references_.Own(*type, object);
    if (!first)
      MarkReference(index);
    else if (Enter())
      WriteMembers(*type, object, &declared, index), --depth_;
  }

  // Doesn't write the object even if it is met here first, since the reader takes objects in full
  // from owning pointers only.
  void WriteReference(const Type& declared, void* place) {
    const auto [type, object] = ExactOf(declared, place);
    MarkReference(references_.IndexOf(*type, object));
  }

  // The object as its own class; as the declared one where a file can't name that.
  std::pair<const Type*, void*> ExactOf(const Type& declared, void* object) {
    if (!declared.exact) return {&declared, object};
    const auto exact = declared.exact(object);
    if (exact.first == &declared || (exact.first && exact.first->Is(declared) && IsNamed(*exact.first))) return exact;
    // Written as the declared class, the object loses what its own class adds, which is a warning.
    // If the declared class can't be created, the reader could make nothing of it, which is an
    // error.
    AddProblem(declared.create ? LogLevel::WARNING : LogLevel::ERROR,
               "an object was written as " + NameOfType(declared) + ": its own class isn't registered as one");
    return {&declared, object};
  }

  bool IsNamed(const Type& type) {
    const auto [entry, added] = named_.try_emplace(&type);
    // The name has to lead back to this very type, or else the reader would make a different class
    // from it.
    if (added) entry->second = Type::Find(type.name) == &type;
    return entry->second;
  }

  void MarkReference(uint32_t index) {
    // The null holds the place until Resolve. Its end is marked and not its start, because the
    // writer may put a separator and indentation before it.
    out_.Null();
    references_.MarkReference(index, buffer_.GetSize());
  }

  // An object behind a pointer, declared as this class; null for a value.
  void WriteMembers(const Type& type, const void* object, const Type* declared, uint32_t index = 0) {
    if (type.name.empty()) AddProblem(LogLevel::ERROR, "the class of " + std::string(member_) + " isn't described");
    out_.StartObject();
    // Marked right after the opening brace, ahead of the first member.
    if (declared) references_.MarkStart(index, buffer_.GetSize());
    // Without a "$type" the reader makes the declared class, so the name is needed only where the
    // two differ.
    if (declared && declared != &type) {
      WriteName("$type");
      WriteText(type.name);
    }
    for (const Member& member : type.members) {
      if (!member.saved || (member.secret && !plain_)) continue;
      const Type& held = member.type();
      if (plain_ && !IsPlain(held)) continue;
      WriteName(member_ = member.name);
      if (object)
        Write(held, member.In(object));
      else
        WriteZeros(held);
    }
    out_.EndObject();
  }

  static bool IsPlain(const Type& type) {
    return type.kind != Kind::OPTIONAL && type.kind != Kind::WEAK && type.kind != Kind::REFERENCE;
  }

  // Follows the types alone, as there is no object. The comparison with TEXT counts on the numeric
  // kinds standing before it in Kind. Classes being written are kept in zeros_, or a class that
  // points to its own kind would go on without end: with a single member "next" it gives
  // {"next":null}.
  void WriteZeros(const Type& type) {
    if (type.toText || type.kind == Kind::TEXT)
      WriteText({});
    else if (type.kind == Kind::BOOL)
      out_.Bool(false);
    else if (type.kind < Kind::TEXT || type.kind == Kind::ENUM)
      out_.Int(0);
    else if (type.kind == Kind::LIST)
      out_.StartArray(), out_.EndArray();
    else if (type.kind == Kind::MAP)
      out_.StartObject(), out_.EndObject();
    else if (type.kind == Kind::SHARED)
      WriteZeros(type.element());
    else if (std::find(zeros_.begin(), zeros_.end(), &type) != zeros_.end())
      out_.Null();  // it holds itself
    else {
      zeros_.push_back(&type);
      WriteMembers(type, nullptr, nullptr);
      zeros_.pop_back();
    }
  }

  // The new depth is at least 1 and so counts as true. The caller lowers it again only after true.
  bool Enter() {
    if (depth_ < MAX_JSON_NESTING) return ++depth_;
    AddProblem(LogLevel::ERROR, "objects are nested too deep");
    out_.Null();
    return false;
  }

  void AddProblem(LogLevel level, std::string text) {
    // Compares with the last problem, so that a list of a thousand objects of one unregistered
    // class gives one message.
    if (problems_.empty() || problems_.back().text != text) problems_.push_back({level, std::move(text)});
  }

  const bool plain_;
  Problems& problems_;
  // An eighth more than the longest graph yet, plus 256: after one of 8000 bytes the next begins
  // with 9256. It stands before out_, which is built on it.
  rapidjson::StringBuffer buffer_{nullptr, plain_ ? 256 : longest + longest / 8 + 256};
  Out out_{buffer_};
  References references_;
  std::unordered_map<const Type*, bool> named_;
  std::vector<const Type*> zeros_;  // records being written with zeros
  std::string_view member_;
  int depth_ = 0;
};

std::string Write(const Type& type, const void* place, bool plain, JsonLayout layout, Problems& problems) {
  if (layout == JsonLayout::COMPACT)
    return Writer<rapidjson::Writer<rapidjson::StringBuffer>>(plain, problems).Run(type, place);
  return Writer<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(plain, problems).Run(type, place);
}

}  // namespace

std::string WriteGraph(const Type& type, const void* place, JsonLayout layout, Problems& problems) {
  return Write(type, place, false, layout, problems);
}

std::string WriteRecord(const Type& type, const void* place, JsonLayout layout) {
  Problems problems;
  std::string text = Write(type, place, true, layout, problems);
  // Warnings pass, but an error discards the text, since there is no list of problems to hand to
  // the caller.
  if (HasErrors(problems)) throw std::invalid_argument(ToText(problems));
  return text;
}

}  // namespace engine
