// An XML file that knows its lines.
#pragma once
#include <filesystem>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/ui/styles.h"

namespace engine {

class LayoutFile {
 public:
  // Throws std::runtime_error with "file:line: …" for a file that is missing or isn't XML.
  explicit LayoutFile(const std::filesystem::path& file);

  pugi::xml_node Root() const { return document_.document_element(); }
  // "file:line".
  std::string Where(const pugi::xml_node& node) const { return Where(node.offset_debug()); }
  std::vector<LayoutAttribute> AttributesOf(const pugi::xml_node& node) const;

 private:
  std::string Where(ptrdiff_t offset) const;

  std::string name_, text_;
  pugi::xml_document document_;
};

}  // namespace engine
