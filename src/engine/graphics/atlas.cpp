#include "engine/graphics/atlas.h"

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

// Edges are repeated around each picture, so that smooth drawing never mixes in its neighbours.
constexpr int GAP = 1;

void CopyWithEdges(const Picture& from, Picture& to, Vector2Int place) {
  for (int y = -GAP; y < from.height + GAP; ++y) {
    const int row = std::clamp(y, 0, from.height - 1);
    std::memcpy(to.At(place.x, place.y + y), from.At(0, row), static_cast<size_t>(from.width) * 4);
    std::memcpy(to.At(place.x - 1, place.y + y), from.At(0, row), 4);
    std::memcpy(to.At(place.x + from.width, place.y + y), from.At(from.width - 1, row), 4);
  }
}

}  // namespace

bool Atlas::Place(Page& page, int width, int height, Vector2Int& place) const {
  const int size = page.texture->Height();
  Shelf* best = nullptr;
  for (Shelf& shelf : page.shelves)
    if (shelf.height >= height && shelf.used + width <= size && (!best || shelf.height < best->height)) best = &shelf;
  // A much higher shelf would waste its space as long as there is room for a new one.
  const bool roomBelow = page.used + height <= size && width <= size;
  if (roomBelow && (!best || best->height > height + height / 4 + 4)) {
    best = &page.shelves.emplace_back(Shelf{page.used, height, 0});
    page.used += height;
  }
  if (!best) return false;
  place = {best->used, best->y};
  best->used += width;
  return true;
}

Sprite Atlas::Add(const Picture& picture) {
  const Vector2 size{static_cast<float>(picture.width), static_cast<float>(picture.height)};
  if (picture.width <= 0 || picture.height <= 0) return {};
  const int width = picture.width + 2 * GAP, height = picture.height + 2 * GAP;
  if (width > pageSize_ || height > pageSize_) return {std::make_shared<Texture>(picture, filter_), {0, 0, 1, 1}, size};

  Vector2Int place;
  auto page = std::ranges::find_if(pages_, [&](Page& candidate) { return Place(candidate, width, height, place); });
  if (page == pages_.end()) {
    pages_.push_back({std::make_shared<Texture>(Picture(pageSize_, pageSize_), filter_), {}, 0});
    page = pages_.end() - 1;
    Place(*page, width, height, place);
  }
  CopyWithEdges(picture, page->texture->Change(place.y, height), place + Vector2Int{GAP, GAP});
  return {page->texture, page->texture->Part(place.x + GAP, place.y + GAP, picture.width, picture.height), size};
}

Sprite Atlas::Add(std::string_view name, const Picture& picture) {
  return names_.insert_or_assign(std::string(name), Add(picture)).first->second;
}

Sprite Atlas::Find(std::string_view name) const {
  const auto found = names_.find(name);
  return found != names_.end() ? found->second : Sprite{};
}

}  // namespace engine
