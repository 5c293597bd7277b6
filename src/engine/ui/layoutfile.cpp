/*
 * Keeps an XML file's text beside its parsed document, so that the offset of a node or a parse
 * error can be told as a line.
 */
#include "engine/ui/layoutfile.h"

#include <algorithm>
#include <stdexcept>

#include "engine/files/file.h"

namespace engine {

LayoutFile::LayoutFile(const std::filesystem::path& file) : name_(file.filename().string()) {
  if (!std::filesystem::exists(file)) throw std::runtime_error(name_ + ":1: there is no such file");
  text_ = ReadFile(file);
  const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
  if (!result) throw std::runtime_error(Where(result.offset) + ": " + result.description());
}

std::string LayoutFile::Where(ptrdiff_t offset) const {
  const auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text_.size()));
  return name_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}

std::vector<LayoutAttribute> LayoutFile::AttributesOf(const pugi::xml_node& node) const {
  std::vector<LayoutAttribute> attributes;
  const std::string where = Where(node);
  for (const pugi::xml_attribute& attribute : node.attributes())
    attributes.push_back({attribute.name(), attribute.value(), where});
  return attributes;
}

}  // namespace engine
