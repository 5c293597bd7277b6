// Described objects as XML documents: the game's content.
//
// A member is an attribute or an element that is called like it, unless its description says otherwise (Members::Xml…
// in type.h). A list is an element with one child for each entry; in an attribute its entries stand between blanks. A
// map is a row of "key" and "value" elements. An "xsi:type" attribute names a derived class.
//
// Problems read "file:line: what was found, what was expected". Reading goes on: an entry of a list in which something
// doesn't fit is left out, and what no member takes is left aside with a warning.
#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/type.h"
#include "engine/data/problem.h"

namespace engine {

// Elements within elements: deeper documents are refused, so that they can't exhaust the stack.
inline constexpr int MAX_XML_NESTING = 100;

// A document that is being read. Content that no class describes is read from its elements by hand.
class XmlFile {
 public:
  // The name is for the messages. Throws std::invalid_argument where the text is no XML, or nested too deep.
  XmlFile(std::string_view text, std::string name);

  pugi::xml_node Root() const { return document_.document_element(); }
  // Fills the object with what the element holds; false where something didn't fit.
  bool Read(const Type& type, void* object, pugi::xml_node element);

  // "file:line"
  std::string Where(pugi::xml_node node) const { return Where(node.name()); }
  std::string Where(pugi::xml_attribute attribute) const { return Where(attribute.name()); }

  bool derivedClasses = true;  // whether the document may name them
  Problems problems;

 private:
  std::string Where(const char* name) const;

  std::string name_;
  std::string buffer_;  // where the document's names and texts stand
  std::vector<size_t> lineEnds_;
  pugi::xml_document document_;
};

// The whole document. Throws std::invalid_argument where its root isn't called like the type.
void ReadXml(const Type& type, void* object, XmlFile& file);
// With the byte-order mark. Throws std::invalid_argument for an object that holds itself.
std::string WriteXml(const Type& type, const void* object);

template <class T>
std::shared_ptr<T> ReadXml(XmlFile& file) {
  auto object = std::make_shared<T>();
  ReadXml(TypeOf<T>(), object.get(), file);
  return object;
}
template <class T>
std::string WriteXml(const T& object) {
  return WriteXml(TypeOf<T>(), &object);
}

}  // namespace engine
