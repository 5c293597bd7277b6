/*
 * Parses a document and fills described objects from it. XmlFile parses the text, refuses deep
 * nesting and can tell the line of a node; ReadXml compares the root's name and starts an
 * XmlReader. There ReadElement chooses a method by the type's kind, and these come back to it for
 * what lies within. A false result travels up to the nearest list entry, which is then removed,
 * while the messages gather in the file's problems.
 */
#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/base/value.h"
#include "engine/data/longestid.h"
#include "engine/data/xml.h"
#include "engine/data/xmlnames.h"
#include "engine/text/words.h"

namespace engine {
namespace {

std::string Tag(pugi::xml_node element) { return std::string("<") + element.name() + ">"; }

class XmlReader {
 public:
  explicit XmlReader(XmlFile& file) : file_(file) {}

  // False where something didn't fit.
  bool ReadElement(const Type& type, void* place, pugi::xml_node element, const Member* member = nullptr,
                   const Type* own = nullptr) {
    // A type with a text form takes nothing but the element's text, so attributes and child
    // elements only earn warnings here.
    if (HasTextForm(type)) {
      for (const pugi::xml_attribute attribute : element.attributes())
        if (!IsReserved(attribute.name())) LeaveAside(attribute);
      for (const pugi::xml_node child : element.children())
        if (child.type() == pugi::node_element) LeaveAside(child);
      return ReadText(type, place, element.text().get(), member) ||
             Fault(element, Tag(element) + element.text().get(), Expected(type, member));
    }
    switch (type.kind) {
      case Kind::OPTIONAL:
        return ReadElement(type.element(), type.emplace(place), element, member, own);
      case Kind::LIST:
        return ReadList(type, place, element, member);
      case Kind::MAP:
        return ReadMap(type, place, element);
      case Kind::CLASS:
        return ReadObject(type, place, element);
      case Kind::SHARED:
        // `own` is the class that the element's name chose among a member's items. It takes the
        // place of the pointer's declared type, and an "xsi:type" must then fit it.
        return ReadPointer(type, place, element, member, own ? *own : type.element());
      default:
        return Fault(element, Tag(element), "nothing: documents can't refer to objects");
    }
  }

 private:
  bool ReadPointer(const Type& type, void* place, pugi::xml_node element, const Member* member, const Type& declared) {
    const Type* own = ClassOf(element, declared);
    // A class without `create` can't be made, and one that isn't derived from the pointer's type
    // can't be held by it.
    if (!own || !own->create || !own->Is(type.element())) return Fault(element, Tag(element), NameOfType(declared));
    const std::shared_ptr<void> object = own->create();
    // The pointer is set before the object is filled, so after a misfit it holds what was read so
    // far. Cast turns the object into the type that the pointer declares.
    type.set(place, own->Cast(object, type.element()));
    return ReadElement(*own, object.get(), element, member, nullptr);
  }

  // Null where the element names a class that doesn't fit.
  const Type* ClassOf(pugi::xml_node element, const Type& declared) {
    // The prefix is free: whatever ends in ":type" names the class.
    for (const pugi::xml_attribute attribute : element.attributes())
      if (std::string_view(attribute.name()).ends_with(":type")) {
        const Type* own = Type::Find(attribute.value());
        // The declared class itself may be named even where derivedClasses is false.
        return own && own->Is(declared) && (own == &declared || file_.derivedClasses) ? own : nullptr;
      }
    return &declared;
  }

  bool ReadObject(const Type& type, void* object, pugi::xml_node element) {
    // One flag for each member, shared by attributes, child elements and text: a member that an
    // attribute has filled takes no element after it, unless it is a flat list.
    std::vector<char> seen(type.members.size());
    bool fits = true;
    // Unlike &&, &= still calls the reader after a misfit, so that one pass reports all that is
    // wrong with the object.
    for (const pugi::xml_attribute attribute : element.attributes())
      if (!IsReserved(attribute.name())) fits &= ReadAttribute(type, object, attribute, seen);
    for (const pugi::xml_node child : element.children())
      fits &= child.type() == pugi::node_element ? ReadChild(type, object, child, seen)
                                                 : ReadContent(type, object, element, child, seen);
    // Required members can be judged only now, after attributes, elements and text have had their
    // turn.
    for (size_t i = 0; i < seen.size(); ++i)
      if (const Member& member = type.members[i]; member.xmlRequired && !seen[i])
        fits = Fault(element, Tag(element) + " without " + std::string(XmlNameOf(member)), NameOfType(member.type()));
    return fits;
  }

  // Names with a colon, such as "xsi:type" or "xmlns:xsi", belong to XML itself or to ClassOf and
  // are passed over without a warning.
  static bool IsReserved(std::string_view attribute) {
    return attribute == "xmlns" || attribute.find(':') != std::string_view::npos;
  }

  bool ReadAttribute(const Type& type, void* object, pugi::xml_attribute attribute, std::vector<char>& seen) {
    // Checked before the look-up, so an "id" of 101 bytes is a fault even where no member takes
    // it.
    if (const std::string_view id = attribute.value(); id.size() > LONGEST_ID && attribute.name() == std::string("id"))
      return Fault(attribute, "an id of " + std::to_string(id.size()) + " bytes",
                   "at most " + std::to_string(LONGEST_ID));
    // The search runs backwards: where two members have the same name in XML, the later one gets
    // the value.
    for (size_t i = seen.size(); i-- > 0;) {
      const Member& member = type.members[i];
      if (XmlNameOf(member) != attribute.name() || !IsInXml(member)) continue;
      seen[i] = true;
      return ReadText(member.type(), member.In(object), attribute.value(), &member) ||
             Fault(attribute, std::string(attribute.name()) + "=\"" + attribute.value() + "\"",
                   Expected(member.type(), &member));
    }
    LeaveAside(attribute);
    return true;
  }

  bool ReadChild(const Type& type, void* object, pugi::xml_node child, std::vector<char>& seen) {
    for (size_t i = seen.size(); i-- > 0;) {
      const Member& member = type.members[i];
      // A flat member with items is found by the names of its items, and the item also tells the
      // entry's class. Other members are found by their own name.
      const Member::XmlItem* item = member.xmlFlat ? XmlItemNamed(member, child.name()) : nullptr;
      const bool named =
          member.xmlItems.empty() || !member.xmlFlat ? XmlNameOf(member) == child.name() : item != nullptr;
      if (!named || !IsInXml(member)) continue;
      const bool first = !std::exchange(seen[i], true);
      const Type& held = member.type();
      const Type* own = item ? &item->type() : nullptr;
      if (member.xmlFlat && held.kind == Kind::LIST) {
        // The entries of a flat list stand directly among the object's children, perhaps with
        // others between them. So the first one clears what the list held before, and later ones
        // are added.
        if (first) held.clear(member.In(object));
        // The result is dropped on purpose: ReadEntry removes an entry that doesn't fit, and the
        // object around it still counts as fitting.
        ReadEntry(held, member.In(object), child, own);
        return true;
      }
      return first ? ReadElement(held, member.In(object), child, &member, own)
                   : Fault(child, "a second " + Tag(child), "one");
    }
    LeaveAside(child);
    return true;
  }

  bool ReadContent(const Type& type, void* object, pugi::xml_node element, pugi::xml_node text,
                   std::vector<char>& seen) {
    for (size_t i = 0; i < seen.size(); ++i) {
      const Member& member = type.members[i];
      // Each piece of text goes to the first text member that is still free. With one such member,
      // text behind a child element finds it taken and is left aside.
      if (!member.xmlText || std::exchange(seen[i], true)) continue;
      return ReadText(member.type(), member.In(object), text.value(), &member) ||
             Fault(element, Tag(element) + text.value(), Expected(member.type(), &member));
    }
    LeaveTextAside(element, text);
    return true;
  }

  bool ReadList(const Type& type, void* list, pugi::xml_node element, const Member* member) {
    const std::string name = XmlNameOf(type.element());
    const bool chosen = member && !member->xmlItems.empty();
    // What the list held before, such as defaults, is replaced even if the element is empty.
    type.clear(list);
    for (const pugi::xml_node child : element.children()) {
      const Member::XmlItem* item = chosen ? XmlItemNamed(*member, child.name()) : nullptr;
      // With items only their names are accepted; without them only the name that XmlNameOf gives
      // the entry's type.
      if (child.type() != pugi::node_element)
        LeaveTextAside(element, child);
      else if (item || (!chosen && name == child.name()))
        ReadEntry(type, list, child, item ? &item->type() : nullptr);
      else
        LeaveAside(child, chosen ? "" : ", expected <" + name + ">");
    }
    return true;
  }

  void ReadEntry(const Type& type, void* list, pugi::xml_node element, const Type* own) {
    // A null place means that the list takes no more, so its count serves as the limit in the
    // message.
    void* place = type.append(list);
    if (!place)
      Fault(element, "one more " + Tag(element), "at most " + std::to_string(type.count(list)));
    else if (!ReadElement(type.element(), place, element, nullptr, own))
      type.removeLast(list);
  }

  // A key and its value may stand in either order; a pair in which one is empty is none.
  bool ReadMap(const Type& type, void* map, pugi::xml_node element) {
    type.clear(map);
    pugi::xml_node key, value;
    bool fits = true;
    for (const pugi::xml_node child : element.children()) {
      const std::string_view name = child.name();
      if (name != "key" && name != "value") {
        LeaveAside(child, " or what follows, expected <key> or <value>");
        // An unknown child ends the whole map: later pairs aren't read, while earlier ones stay.
        break;
      }
      (name == "key" ? key : value) = child;
      // Waits until both halves are there. After a key, a second key without a value between them
      // replaces the first.
      if (!key || !value) continue;
      if (key.first_child() && value.first_child()) fits &= ReadPair(type, map, key, value);
      // Both are emptied for the next pair, also when this one was skipped. So key, value, value,
      // key makes two pairs.
      key = value = {};
    }
    return fits;
  }

  bool ReadPair(const Type& type, void* map, pugi::xml_node keyElement, pugi::xml_node value) {
    // The key is read into an object of its own, so that one that doesn't fit never reaches the
    // map.
    const std::shared_ptr<void> key = type.key().create();
    if (!ReadElement(type.key(), key.get(), keyElement)) return false;
    const size_t count = type.count(map);
    void* place = type.insert(map, key.get());
    // The count shows whether the key was new: from 2 to 3 it was, and the value is read into its
    // place. If it stays 2, the key was there already, and its value isn't touched.
    if (type.count(map) > count) return ReadElement(type.element(), place, value);
    Fault(keyElement, "a second " + std::string(keyElement.text().get()), "one");
    return true;  // the first one stays
  }

  // The sum of two such numbers would overflow.
  static bool IsTooLarge(const Type& type, const void* place) {
    // This is 1073741823. Twice that is 2147483646 and still fits, while twice the next number is
    // one more than an int32_t can hold.
    constexpr int64_t LARGEST = std::numeric_limits<int32_t>::max() / 2;
    const bool isInt = type.kind == Kind::INT && type.isSigned && type.size == sizeof(int32_t);
    // Widened first, because the lowest int32_t has no positive counterpart in 32 bits.
    return isInt && std::abs(int64_t{*static_cast<const int32_t*>(place)}) > LARGEST;
  }

  bool ReadText(const Type& type, void* place, std::string_view text, const Member* member) {
    if (type.kind == Kind::OPTIONAL) return ReadText(type.element(), type.emplace(place), text, member);
    if (type.kind == Kind::LIST) return ReadWords(type, place, text);
    // Where the member brings names of its own for the values, only these are accepted, not the
    // enum's usual ones.
    if (type.kind == Kind::ENUM && member && !member->xmlNames.empty()) {
      const auto value = ValueNamed(member->xmlNames, text);
      return value && Value(*value).Write(type, place);
    }
    // The order matters: FromText fills the place that IsTooLarge then looks at. A number that is
    // refused for its size has already been stored.
    return HasTextForm(type) && FromText(type, place, text) && !IsTooLarge(type, place);
  }

  bool ReadWords(const Type& type, void* list, std::string_view text) {
    type.clear(list);
    for (const std::string_view word : SplitWords(text)) {
      void* place = type.append(list);
      // One bad word fails the whole list, whereas ReadList drops just the entry. The words before
      // it stay in the list.
      if (!place || !HasTextForm(type.element()) || !FromText(type.element(), place, word)) return false;
    }
    return true;
  }

  static std::string Expected(const Type& type, const Member* member) {
    return member && !member->xmlNames.empty() ? NamesOf(member->xmlNames) : NameOfType(type);
  }

  void LeaveTextAside(pugi::xml_node element, pugi::xml_node text) {
    // Blank text, such as the indentation between elements, passes without a warning.
    if (!IsBlank(text.value())) Warn(element, "nobody reads the text in " + Tag(element));
  }
  void LeaveAside(pugi::xml_attribute attribute) {
    Warn(attribute, std::string("nobody reads the attribute ") + attribute.name());
  }
  void LeaveAside(pugi::xml_node element, const std::string& expected = {}) {
    Warn(element, "nobody reads the element " + Tag(element) + expected);
  }

  void Warn(auto where, const std::string& text) {
    file_.problems.push_back({LogLevel::WARNING, file_.Where(where) + ": " + text});
  }
  // Returns false in every case, so that callers can report and fail in one expression, as in
  // "ReadText(...) || Fault(...)".
  bool Fault(auto where, const std::string& found, const std::string& expected) {
    file_.problems.push_back({LogLevel::ERROR, file_.Where(where) + ": " + found + ", expected " + expected});
    return false;
  }

  XmlFile& file_;
};

// Stops at the first element that lies too deep.
struct DepthCheck : pugi::xml_tree_walker {
  bool for_each(pugi::xml_node& node) override {
    // The root element has depth 0, so elements down to depth 99 pass. The limit also bounds how
    // deep ReadElement can call itself.
    if (depth() >= MAX_XML_NESTING && node.type() == pugi::node_element) tooDeep = node;
    return !tooDeep;
  }
  pugi::xml_node tooDeep;
};

// In the words of those who write such files.
std::string Mistake(const pugi::xml_parse_result& result, std::string_view text) {
  // Cuts out the word around the parser's offset. In "a b=1 c" with offset 4, end is 5 and start
  // is 1, which gives "b=1". Where nothing precedes the word, start is npos, and start + 1 wraps
  // to 0.
  const size_t end = std::min(text.find_first_of(" \t\r\n>", result.offset), text.size());
  const size_t start = text.find_last_of(" \t\r\n<", result.offset ? result.offset - 1 : 0);
  const std::string near = " at \"" + std::string(text.substr(start + 1, end - start - 1)) + "\"";
  switch (result.status) {
    case pugi::status_bad_start_element:
    case pugi::status_bad_attribute:
      return "an attribute must read name=\"value\"," + near;
    case pugi::status_bad_end_element:
    case pugi::status_end_element_mismatch:
      return "what ends isn't what was begun last," + near;
    case pugi::status_no_document_element:
      return "there is no element in it";
    default:
      return result.description() + near;
  }
}

}  // namespace

XmlFile::XmlFile(std::string_view text, std::string name) : name_(std::move(name)), buffer_(text) {
  // Taken from the original text, because the parser changes the buffer in place and may alter its
  // line breaks.
  for (size_t end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1)) lineEnds_.push_back(end);
  const pugi::xml_parse_result result =
      document_.load_buffer_inplace(buffer_.data(), buffer_.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  if (!result) throw std::invalid_argument(Where(buffer_.data() + result.offset) + ": " + Mistake(result, text));
  DepthCheck check;
  if (!document_.traverse(check))
    throw std::invalid_argument(Where(check.tooDeep) + ": " + Tag(check.tooDeep) + " lies in more than " +
                                std::to_string(MAX_XML_NESTING) + " others");
}

std::string XmlFile::Where(const char* name) const {
  // Documents in other encodings were copied, so that their lines aren't known.
  if (std::less()(name, buffer_.data()) || std::less()(buffer_.data() + buffer_.size(), name)) return name_;
  const auto line = std::lower_bound(lineEnds_.begin(), lineEnds_.end(), static_cast<size_t>(name - buffer_.data()));
  return name_ + ":" + std::to_string(line - lineEnds_.begin() + 1);
}

bool XmlFile::Read(const Type& type, void* object, pugi::xml_node element) {
  return XmlReader(*this).ReadElement(type, object, element);
}

void ReadXml(const Type& type, void* object, XmlFile& file) {
  const pugi::xml_node root = file.Root();
  // The name must match exactly; a root of another name throws before the object is touched.
  if (const std::string name = XmlNameOf(type); name != root.name())
    throw std::invalid_argument(file.Where(root) + ": " + Tag(root) + ", expected <" + name + ">");
  // The result isn't passed on: callers learn from file.problems what didn't fit, and the object
  // keeps what was read.
  file.Read(type, object, root);
}

}  // namespace engine
