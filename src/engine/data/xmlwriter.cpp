/*
 * Turns an object that a Type describes into the text of an XML document. WriteXml finds the
 * object's own class, makes the document with its root element and hands both to an XmlWriter.
 * WriteElement then chooses by the type's kind, and the branches for maps, lists, classes and
 * pointers come back to it for what they contain. The Member goes down with the value, since it
 * carries the element names for list entries and the texts for enum values.
 */
#include <sstream>
#include <stdexcept>

#include "engine/base/value.h"
#include "engine/data/xml.h"
#include "engine/data/xmlnames.h"

namespace engine {
namespace {

class XmlWriter {
 public:
  void WriteElement(const Type& type, const void* place, pugi::xml_node element, const Member* member = nullptr) {
    // Pointers may lead back to an object that is still being written; this limit turns such
    // endless recursion into an exception.
    if (++depth_ > MAX_XML_NESTING) throw std::invalid_argument("objects are nested too deep for a document");
    // Asked before the kind, so a type with a text form is written as text whatever its kind is.
    if (HasTextForm(type))
      element.text().set(TextOf(type, place, member).c_str());
    else if (type.kind == Kind::LIST)
      WriteEntries(type, place, element, member, XmlNameOf(type.element()));
    else if (type.kind == Kind::MAP)
      type.visit(place, [&](const void* key, const void* value) {
        // Key and value are siblings, paired by their order alone: key, value, key, value. Neither
        // gets the member, so its item names and enum texts don't apply to them.
        WriteElement(type.key(), key, element.append_child("key"));
        WriteElement(type.element(), value, element.append_child("value"));
      });
    else if (type.kind == Kind::CLASS)
      WriteMembers(type, place, element);
    else if (const Held held = Holds(type, place); held.object)
      WriteHeld(type, held, element, member);
    --depth_;
  }

 private:
  struct Held {
    const Type* type;
    void* object;
    std::shared_ptr<void> owner;
  };

  // What an optional or a pointer holds, as its own class.
  static Held Holds(const Type& type, const void* place) {
    const Type& element = type.element();
    if (type.kind == Kind::OPTIONAL) return {&element, const_cast<void*>(type.content(place)), nullptr};
    if (type.kind != Kind::SHARED) return {};
    // Held keeps this owner, so the object stays alive while it is written.
    const std::shared_ptr<void> owner = type.get(place);
    if (!owner || !element.exact) return {&element, owner.get(), owner};
    // The object's own class may begin at another address than the declared one, so class and
    // start are taken together. Without a known class, the declared one goes with the pointer as
    // it was.
    const auto [own, start] = element.exact(owner.get());
    return own ? Held{own, start, owner} : Held{&element, owner.get(), owner};
  }

  void WriteHeld(const Type& type, const Held& held, pugi::xml_node element, const Member* member) {
    // The class is named only where a reader couldn't tell it: a pointer to a base that holds a
    // derived object, with no item name standing for that class.
    if (held.type != &type.element() && !ItemOf(member, *held.type)) {
      element.append_attribute("xmlns:xsi").set_value("http://www.w3.org/2001/XMLSchema-instance");
      element.append_attribute("xsi:type").set_value(std::string(held.type->name).c_str());
    }
    // The same element is filled, so a pointer adds no level to the document, though it does count
    // once more in depth_.
    WriteElement(*held.type, held.object, element, member);
  }

  void WriteMembers(const Type& type, const void* object, pugi::xml_node element) {
    for (const Member& member : type.members) {
      if (!IsInXml(member)) continue;
      const Type& held = member.type();
      const void* place = member.In(object);
      const std::string name(XmlNameOf(member));
      // The order decides where a member has several marks: text wins over attribute, and
      // attribute over flat list. What is left gets a child element, except an empty optional or
      // pointer, which leaves no trace.
      if (member.xmlText)
        element.text().set(TextOf(held, place, &member).c_str());
      else if (member.xmlAttribute)
        WriteAttribute(held, place, element, member);
      else if (member.xmlFlat && held.kind == Kind::LIST)
        WriteEntries(held, place, element, &member, name);
      else if ((held.kind != Kind::OPTIONAL && held.kind != Kind::SHARED) || Holds(held, place).object)
        WriteElement(held, place, element.append_child(name.c_str()), &member);
    }
  }

  void WriteAttribute(const Type& type, const void* place, pugi::xml_node element, const Member& member) {
    if (type.kind == Kind::OPTIONAL) {
      // Unwraps the optional and starts again with its content; an empty one leaves the attribute
      // out.
      if (const void* content = type.content(place)) WriteAttribute(type.element(), content, element, member);
      return;
    }
    element.append_attribute(std::string(XmlNameOf(member)).c_str()).set_value(TextOf(type, place, &member).c_str());
  }

  void WriteEntries(const Type& type, const void* list, pugi::xml_node element, const Member* member,
                    const std::string& name) {
    for (size_t i = 0, count = type.count(list); i < count; ++i) {
      const void* entry = type.at(const_cast<void*>(list), i);
      const Type& held = type.element();
      // The entry's own class is needed here just to choose the element name.
      const Held own = held.kind == Kind::SHARED ? Holds(held, entry) : Held{&held, const_cast<void*>(entry), nullptr};
      // Null pointers are skipped, so three entries with a null among them become two elements.
      if (!own.object) continue;
      const Member::XmlItem* item = ItemOf(member, *own.type);
      // Passes the declared type, not the own one, so that WriteHeld still sees the difference and
      // can add xsi:type.
      WriteElement(held, entry, element.append_child(item ? std::string(item->element).c_str() : name.c_str()), member);
    }
  }

  // The element name that stands for the class.
  static const Member::XmlItem* ItemOf(const Member* member, const Type& type) {
    // Types are compared by address: an item for a base class doesn't match a derived one.
    if (member)
      for (const Member::XmlItem& item : member->xmlItems)
        if (&item.type() == &type) return &item;
    return nullptr;
  }

  static std::string TextOf(const Type& type, const void* place, const Member* member) {
    // Entries are joined by single spaces: 1, 2 and 3 become "1 2 3".
    if (type.kind == Kind::LIST) {
      std::string words;
      for (size_t i = 0, count = type.count(place); i < count; ++i)
        words += (i ? " " : "") + ToText(type.element(), type.at(const_cast<void*>(place), i));
      return words;
    }
    // Texts given at the member take the place of the enum's own names.
    if (type.kind == Kind::ENUM && member && !member->xmlNames.empty())
      return NameOf(member->xmlNames, ReadInteger(type, place));
    return ToText(type, place);
  }

  // WriteElement calls now under way, not levels of the document.
  int depth_ = 0;
};

}  // namespace

std::string WriteXml(const Type& type, const void* object) {
  // Starts again with the object's own class, which so names the root element; the comparison with
  // the type ends the recursion.
  if (type.exact)
    if (const auto [own, start] = type.exact(const_cast<void*>(object)); own && own != &type)
      return WriteXml(*own, start);
  pugi::xml_document document;
  // Written out here because the declaration that pugi adds by itself names no encoding.
  pugi::xml_node declaration = document.append_child(pugi::node_declaration);
  declaration.append_attribute("version").set_value("1.0");
  declaration.append_attribute("encoding").set_value("utf-8");
  XmlWriter().WriteElement(type, object, document.append_child(XmlNameOf(type).c_str()));
  std::ostringstream text;
  document.save(text, "  ", pugi::format_default | pugi::format_write_bom, pugi::encoding_utf8);
  return text.str();
}

}  // namespace engine
