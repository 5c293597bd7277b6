/*
 * Reads JSON into objects whose classes are described at run time. The text is parsed as a whole
 * into a tree, and a Reader then walks the tree and the types side by side, from Read into
 * scalars, lists, maps, members and pointers. In graphs, objects with a number are remembered, and
 * a reference that comes before its object waits until the walk is over. The tree and the Reader's
 * paths point into a buffer, which has to outlive both. Misfits are collected with their path for
 * graphs and passed over in records.
 */
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/value.h"
#include "engine/data/json.h"

namespace engine {
namespace {

using Json = rapidjson::Value;

std::string_view TextOf(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

std::string Quoted(std::string_view text) { return std::string(1, '"').append(text).append(1, '"'); }

// Numbers are kept as texts: they are read in the precision of the member they are for. Parsed without recursion.
constexpr unsigned PARSE_FLAGS =
    rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag;

// The values point into the buffer.
rapidjson::Document Parse(std::string_view text, std::string& buffer) {
  // The byte order mark of UTF-8 is no part of JSON. It is cut off here, so that the offset of an
  // error counts from the same start as the text below.
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  buffer = text;
  rapidjson::Document document;
  const rapidjson::ParseResult result = document.ParseInsitu<PARSE_FLAGS>(buffer.data());
  if (result) return document;
  const std::string_view before = text.substr(0, result.Offset());
  throw std::invalid_argument("line " + std::to_string(1 + std::count(before.begin(), before.end(), '\n')) + ": " +
                              rapidjson::GetParseError_En(result.Code()));
}

class Reader {
 public:
  Reader(bool plain, Problems& problems, double largest) : plain_(plain), problems_(problems), largest_(largest) {}

  // The order matters. Until the walk is over any object may still turn up, and adopting skipped
  // ones adds more; only then is a number without an object a mistake. A number that stands in a
  // skipped member and that no shared pointer asked for gets no warning.
  void Run(const Type& type, void* place, const Json& json) {
    Read(type, place, json);
    AdoptSkipped();
    for (const Awaited& awaited : awaited_) {
      const auto found = objects_.find(awaited.number);
      if (found != objects_.end())
        Point(*awaited.type, awaited.place, found->second, awaited.path);
      else if (!skipped_.contains(awaited.number))
        Tell({LogLevel::WARNING, awaited.path + ": there is no object " + std::to_string(awaited.number)});
    }
  }

 private:
  // The type is the class that was made, which may be derived from the one that a pointer
  // declares; Point casts from it.
  struct Object {
    const Type* type;
    std::shared_ptr<void> pointer;
  };
  struct Step {
    std::string_view name;  // none: an entry of a list
    size_t index = 0;
  };
  // A reference that stands before its object. What it will fill stays in place: lists and maps get all their
  // entries before the first is read, and no member is read twice.
  struct Awaited {
    const Type* type;
    void* place;
    uint64_t number;
    std::string path;
  };

  // An object stands in full where it is first met, which may be in a member that no longer exists.
  void AdoptSkipped() {
    // Goes by index up to the current size, so that references added on the way are visited too:
    // if skipped object 7 refers to 8, which was also skipped, 8 is adopted in the same loop.
    for (size_t i = 0; i < awaited_.size(); ++i) {
      const Awaited awaited = awaited_[i];  // reading may add some
      const auto skipped = skipped_.find(awaited.number);
      if (skipped != skipped_.end() && awaited.type->kind == Kind::SHARED)
        ReadPointer(*awaited.type, awaited.place, *skipped->second);
    }
  }

  void SkipMember(const Type& type, std::string_view name, const Json& value) {
    if (plain_ || name.starts_with('$')) return;
    Tell({LogLevel::WARNING, Path() + ": " + NameOfType(type) + " has no member " + Quoted(name), true});
    // A stack of its own instead of recursion: the nesting here hasn't been checked against the
    // limit.
    for (std::vector<const Json*> open{&value}; !open.empty();) {
      const Json& json = *open.back();
      open.pop_back();
      if (json.IsArray())
        for (const Json& entry : json.GetArray()) open.push_back(&entry);
      if (!json.IsObject()) continue;
      for (const auto& member : json.GetObject()) open.push_back(&member.value);
      if (const auto number = json.FindMember("$id"); number != json.MemberEnd())
        skipped_.emplace(NumberIn(number->value), &json);
    }
  }

  // Skipped objects can contain each other. If 8 stands in full inside 7 and was adopted first,
  // reading 7 meets the text of 8 again; the object already made is used, so that 8 doesn't become
  // two.
  const Object* Adopted(const Json& json) {
    if (skipped_.empty() || !json.IsObject() || !json.HasMember("$id")) return nullptr;
    const uint64_t number = NumberIn(json["$id"]);
    return skipped_.contains(number) && objects_.contains(number) ? &objects_.at(number) : nullptr;
  }

  // Adds up over the whole text and is called before the memory is used. Problems count as well,
  // so a text with a mistake in each value comes to an end too.
  void Take(size_t bytes) {
    memory_ += bytes;
    if (memory_ > MAX_JSON_MEMORY) throw std::invalid_argument(Path() + ": far too many values");
  }

  void Tell(Problem problem) {
    Take(sizeof problem + problem.text.size());
    problems_.push_back(std::move(problem));
  }

  // The order of the tests matters: types with a text form come first, because null empties a text
  // there, while other types are cleared or don't fit. Pointers and optionals add no depth
  // themselves, but the lists, maps and classes behind them do. 256 of these may stand within each
  // other; the next throws.
  void Read(const Type& type, void* place, const Json& json) {
    if (HasTextForm(type)) return ReadScalar(type, place, json);
    if (json.IsNull()) return type.clear ? type.clear(place) : Misfit(type, json);
    if (type.kind == Kind::OPTIONAL) {
      if (!plain_) Read(type.element(), type.emplace(place), json);
      return;
    }
    if (type.get) return ReadPointer(type, place, json);
    if (depth_ == MAX_JSON_NESTING) throw std::invalid_argument(Path() + ": nested too deep");
    ++depth_;
    ReadComposite(type, place, json);
    --depth_;
  }

  // Since parsing keeps numbers as texts, 5 and "5" look the same here, and both fit a number.
  void ReadScalar(const Type& type, void* place, const Json& json) {
    float* const number = type.kind == Kind::FLOAT && type.size == sizeof(float) ? static_cast<float*>(place) : nullptr;
    // Remembered before FromText writes over it, for Limit to put back in place of NaN.
    const float usual = number ? *number : 0;
    if (json.IsNull() && type.kind == Kind::TEXT)
      static_cast<std::string*>(place)->clear();
    else if (!json.IsString() && !json.IsBool())
      Misfit(type, json);
    else if (const std::string_view text = json.IsString() ? TextOf(json)
                                           : json.IsTrue() ? "true"
                                                           : "false";
             !FromText(type, place, text) && !ReadWholeFraction(type, place, text))
      Misfit(type, json);
    else if (largest_ < ANY_NUMBER && type.kind == Kind::INT && type.isSigned && type.size == sizeof(int32_t))
      Limit(*static_cast<int32_t*>(place));
    else if (largest_ < ANY_NUMBER && number)
      Limit(*number, usual);
  }

  // With 1000 as the largest, 5000 becomes 1000 and -5000 becomes -1000. Infinity isn't finite and
  // so passes unchanged.
  void Limit(float& number, float usual) const {
    if (std::isnan(number)) number = usual;
    if (std::isfinite(number)) Limit(number);
  }
  template <class N>
  void Limit(N& number) const {
    // The limit has to fit into N. For whole numbers its fraction is dropped, so 1000.5 limits to
    // 1000.
    number = std::clamp(number, static_cast<N>(-largest_), static_cast<N>(largest_));
  }

  // "5.0" and "1e3" are whole numbers too.
  static bool ReadWholeFraction(const Type& type, void* place, std::string_view text) {
    // Tried after the direct reading has failed: "1e3" is read as the double 1000 and then written
    // as a whole number. For unsigned members a negative number is refused before that.
    double number = 0;
    return type.kind == Kind::INT && FromText(TypeOf<double>(), &number, text) && (type.isSigned || number >= 0) &&
           Value(number).Write(type, place);
  }

  void ReadComposite(const Type& type, void* place, const Json& json) {
    if (type.kind == Kind::LIST && json.IsArray())
      ReadList(type, place, json);
    else if (type.kind == Kind::MAP && (json.IsArray() || json.IsObject()))
      ReadMap(type, place, json);
    else if (type.kind == Kind::CLASS && json.IsObject())
      ReadMembers(type, place, json);
    else
      Misfit(type, json);
  }

  void ReadList(const Type& type, void* place, const Json& json) {
    const Type& element = type.element();
    Take(element.size * json.Size());
    type.clear(place);
    // A list may refuse to grow, as one of fixed length does. With room for 4, six values give a
    // warning and the first four are read; three values are read into the first three places, and
    // a graph reports that there were fewer than 4.
    for (size_t i = 0; i < json.Size() && type.append(place); ++i) {
    }
    const size_t count = std::min<size_t>(type.count(place), json.Size());
    if (count < json.Size()) Warn("more than " + std::to_string(count) + " values");
    if (const size_t length = type.count(place); !plain_ && count < length)
      Tell({LogLevel::WARNING, Path() + ": fewer than " + std::to_string(length) + " values", true});
    for (size_t i = 0; i < count; ++i) {
      path_.push_back({{}, i});
      Read(element, type.at(place, i), json[static_cast<rapidjson::SizeType>(i)]);
      path_.pop_back();
    }
  }

  // An object's names are keys with a text form; other maps are lists of pairs.
  void ReadMap(const Type& type, void* place, const Json& json) {
    constexpr size_t NODE = 64;  // each stands in one of its own
    Take((type.key().size + type.element().size + NODE) * (json.IsObject() ? json.MemberCount() : json.Size()));
    struct Entry {
      const Json *key, *value;
    };
    std::vector<Entry> entries;
    if (json.IsObject())
      for (const auto& member : json.GetObject()) entries.push_back({&member.name, &member.value});
    else
      for (const Json& pair : json.GetArray())
        if (pair.IsArray() && pair.Size() == 2)
          entries.push_back({&pair[0], &pair[1]});
        else
          Warn("an entry is no pair");

    type.clear(place);
    std::vector<std::shared_ptr<void>> keys;  // null: left out
    for (const Entry& entry : entries) keys.push_back(AddKey(type, place, *entry.key));
    for (size_t i = 0; i < entries.size(); ++i) {
      if (!keys[i]) continue;
      path_.push_back(json.IsObject() ? Step{TextOf(*entries[i].key)} : Step{{}, i});
      // The key is in the map already; inserting it again serves to get the place of its value.
      Read(type.element(), type.insert(place, keys[i].get()), *entries[i].value);
      path_.pop_back();
    }
  }

  // Reads the key into an object of its own and inserts that. A key with any fault in it drops its
  // entry, which the count of faults before and after reveals. Of two equal keys the first keeps
  // its value: the second doesn't raise the map's count and comes back as null.
  std::shared_ptr<void> AddKey(const Type& type, void* map, const Json& json) {
    std::shared_ptr<void> key = type.key().create();
    const size_t faults = faults_, awaited = awaited_.size(), count = type.count(map);
    Read(type.key(), key.get(), json);
    if (awaited_.size() > awaited) Warn("a key refers to a later object");
    // These would later be filled in the temporary key, which is gone by then. The warning above
    // counts as a fault, so the entry is dropped below.
    awaited_.resize(awaited);  // the key is copied
    if (faults_ > faults) return nullptr;
    type.insert(map, key.get());
    if (type.count(map) > count) return key;
    Warn("a key stands there twice");
    return nullptr;
  }

  void ReadPointer(const Type& type, void* place, const Json& json) {
    const Type& element = type.element();
    const bool shared = type.kind == Kind::SHARED;
    if (!plain_ && json.IsObject())
      if (const auto reference = json.FindMember("$ref"); reference != json.MemberEnd())
        return ReadReference(type, place, reference->value);
    // Weak pointers and plain references can't keep an object alive, so for them only a "$ref"
    // makes sense.
    if (!shared) {
      if (!plain_) Warn("an object that nothing owns");
      return;
    }
    if (const Object* known = Adopted(json)) return Point(type, place, *known, {});
    const Type* own = plain_ ? &element : TypeNamed(element, json);
    if (!own) return;
    if (!own->create) return Warn(NameOfType(*own) + " can't be made from a file");
    Take(own->size);
    const Object object{own, own->create()};
    if (!plain_ && json.IsObject())
      if (const auto number = json.FindMember("$id"); number != json.MemberEnd())
        if (!objects_.emplace(NumberIn(number->value), object).second) Warn("a second object of the same number");
    // The object is numbered and pointed at before its members are read, so that a cycle closes: a
    // member of object 1 that refers to 1 finds it. Where a number is taken, the earlier object
    // keeps it, and this one still serves its own pointer.
    Point(type, place, object, {});
    Read(*own, object.pointer.get(), json);
  }

  uint64_t NumberIn(const Json& json) {
    uint64_t number = 0;
    Read(TypeOf<uint64_t>(), &number, json);
    return number;
  }

  // The path is stored with a waiting reference, as the walk will have moved on when Run reports
  // about it.
  void ReadReference(const Type& type, void* place, const Json& json) {
    const uint64_t number = NumberIn(json);
    const auto found = objects_.find(number);
    if (found == objects_.end())
      awaited_.push_back({&type, place, number, Path()});
    else
      Point(type, place, found->second, {});
  }

  void Point(const Type& pointer, void* place, const Object& object, const std::string& path) {
    const Type& element = pointer.element();
    if (const std::shared_ptr<void> part = object.type->Cast(object.pointer, element))
      pointer.set(place, part);
    else
      Tell({LogLevel::WARNING,
            (path.empty() ? Path() : path) + ": " + NameOfType(*object.type) + " is no " + NameOfType(element)});
  }

  // The class that the text names, if it fits; null where nothing can be made.
  const Type* TypeNamed(const Type& declared, const Json& json) {
    if (!json.IsObject()) return &declared;
    const auto name = json.FindMember("$type");
    if (name == json.MemberEnd()) return &declared;
    const Type* type = name->value.IsString() ? Type::Find(TextOf(name->value)) : nullptr;
    // Only the declared class or one derived from it is accepted. Otherwise no object is made, and
    // the pointer stays as it was.
    if (type && type->Is(declared)) return type;
    Misfit(declared, name->value);
    return nullptr;
  }

  void ReadMembers(const Type& type, void* object, const Json& json) {
    // Nested objects share seen_ as a stack. An object with three members takes 0 to 2, one inside
    // it with two members takes 3 and 4 and gives them back at the end. Places are reckoned from
    // the index, since growing may move the entries.
    const size_t first = seen_.size();
    seen_.resize(first + type.members.size());
    size_t next = 0;  // files mostly keep the order of the members
    for (const auto& entry : json.GetObject()) {
      const std::string_view name = TextOf(entry.name);
      // Tries the member after the last one read and searches by name only where that fails.
      const Member* member =
          next < type.members.size() && type.members[next].name == name ? &type.members[next] : type.FindMember(name);
      if (!member || !member->saved) {
        SkipMember(type, name, entry.value);
        continue;
      }
      next = static_cast<size_t>(member - type.members.data()) + 1;
      path_.push_back({name});
      if (std::exchange(seen_[first + next - 1], true))
        Warn("stands there twice");
      else
        Read(member->type(), member->In(object), entry.value);
      path_.pop_back();
    }
    seen_.resize(first);
  }

  void Misfit(const Type& type, const Json& json) {
    const std::string found = json.IsString()  ? Quoted(TextOf(json).substr(0, 40))
                              : json.IsArray() ? "a list"
                              : json.IsNull()  ? "null"
                              : json.IsBool()  ? "a truth value"
                                               : "an object";
    Warn(found + " is no " + NameOfType(type));
  }

  void Warn(const std::string& text) {
    // Counted for records too, where nothing is told: AddKey relies on it.
    ++faults_;
    if (!plain_) Tell({LogLevel::WARNING, Path() + ": " + text});
  }

  std::string Path() const {
    std::string path;
    for (const Step& step : path_) {
      if (!path.empty()) path += '.';
      // The name of a list entry has no data at all, which sets it apart from a member with an
      // empty name. The result looks like squads.2.name.
      path += step.name.data() ? std::string(step.name) : std::to_string(step.index);
    }
    return path.empty() ? "the whole" : path;
  }

  const bool plain_;
  Problems& problems_;
  const double largest_;
  std::unordered_map<uint64_t, Object> objects_;
  std::unordered_map<uint64_t, const Json*> skipped_;  // the objects inside unknown members
  std::vector<Awaited> awaited_;
  std::vector<char> seen_;  // members read, of all objects being read
  std::vector<Step> path_;
  size_t faults_ = 0, memory_ = 0;
  int depth_ = 0;
};

void Read(const Type& type, void* place, std::string_view text, bool plain, Problems& problems,
          double largest = ANY_NUMBER) {
  std::string buffer;
  const rapidjson::Document document = Parse(text, buffer);
  Reader(plain, problems, largest).Run(type, place, document);
}

}  // namespace

void ReadGraph(const Type& type, void* place, std::string_view text, Problems& problems, double largest) {
  Read(type, place, text, false, problems, largest);
}

void ReadRecord(const Type& type, void* place, std::string_view text) {
  // Given to the Reader but not passed on: the caller of a record learns of trouble only by an
  // exception, for text that is no JSON, is nested too deep or grows too large.
  Problems problems;
  Read(type, place, text, true, problems);
}

}  // namespace engine
