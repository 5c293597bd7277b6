/*
 * Packs named files into one MessagePack record and unpacks them again. The record has two
 * parallel lists, n for names and c for contents, in which the same index means the same file.
 */
#include "map/data/mapbundle.h"

#include "engine/base/type.h"
#include "map/data/msgpackkeys.h"

namespace corvantis {
namespace {

struct BundleFile {
  std::vector<std::string> names, contents;
};

template <class Keys>
void Visit(Keys& keys, BundleFile& file) {
  keys("n", file.names)("c", file.contents);
}

}  // namespace

void BundleBbox::Describe(engine::Members<BundleBbox>& m) {
  m("startX", &BundleBbox::startX)("startY", &BundleBbox::startY)("endX", &BundleBbox::endX)("endY", &BundleBbox::endY);
}

MapBundle ReadMapBundle(std::string_view bytes) {
  const auto file = ReadKeys<BundleFile>(bytes);
  if (file->names.size() != file->contents.size()) throw std::runtime_error("map bundle: names without contents");
  MapBundle bundle;
  // Of two files with the same name the later one stays.
  for (size_t i = 0; i < file->names.size(); ++i) bundle[file->names[i]] = std::move(file->contents[i]);
  return bundle;
}

std::string WriteMapBundle(const MapBundle& bundle) {
  BundleFile file;
  // The map is sorted by name, so equal bundles give equal lists.
  for (const auto& [name, content] : bundle) {
    file.names.push_back(name);
    file.contents.push_back(content);
  }
  return WriteKeys(file);
}

}  // namespace corvantis
