/*
 * Packs pictures onto square pages and returns sprites that show their part of a page. Add gives a
 * large picture its own texture; any other goes with a border to the first page where Place finds
 * room, or to a new page. Place both searches and updates the page's steps, so each success uses
 * up room. CopyWithEdges then fills the picture's place and its border.
 */
#include "engine/graphics/atlas.h"

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

// Edges are repeated around each picture, so that smooth drawing never mixes in its neighbours.
constexpr int GAP = 1;

// The place is that of the picture itself, so GAP pixels around it must belong to it as well.
void CopyWithEdges(const Picture& from, Picture& to, Vector2Int place) {
  for (int y = -GAP; y < from.height + GAP; ++y) {
    // Rows -1 and height repeat the first and the last row, which also fills the corners.
    const int row = std::clamp(y, 0, from.height - 1);
    std::memcpy(to.At(place.x, place.y + y), from.At(0, row), static_cast<size_t>(from.width) * 4);
    std::memcpy(to.At(place.x - 1, place.y + y), from.At(0, row), 4);
    std::memcpy(to.At(place.x + from.width, place.y + y), from.At(from.width - 1, row), 4);
  }
}

// Also where few would fill a page, since that leaves much of it empty.
bool HasOwnTexture(int width, int height, int pageSize) {
  constexpr int FEW = 16;
  // With pages of 1024 the limit is 65536 pixels, border included: 254 x 254 is still packed, 255
  // x 255 is not.
  return std::max(width, height) > pageSize || int64_t{width} * height > int64_t{pageSize} * pageSize / FEW;
}

}  // namespace

int64_t Atlas::RoomFor(int width, int height, int pageSize) {
  const int across = width + 2 * GAP, down = height + 2 * GAP;
  if (HasOwnTexture(across, down, pageSize)) return int64_t{width} * height;
  // The page's area shared among as many as fit: 98 x 98 needs 100 x 100, a page of 1024 takes 10
  // x 10 of them, so each costs 10485 pixels. The divisor can't be 0, as larger sides have
  // returned above.
  return int64_t{pageSize} * pageSize / (int64_t{pageSize / across} * (pageSize / down));
}

// Where the picture's lower edge lies highest; rows are counted from the top of the page.
std::optional<Vector2Int> Atlas::Place(Page& page, int width, int height) {
  const int size = page.texture->Width();
  std::vector<Step>& steps = page.steps;
  std::optional<Vector2Int> best;
  for (auto start = steps.begin(); start != steps.end() && start->x + width <= size; ++start) {
    int y = 0;
    // The picture rests on the furthest edge among all steps it spans.
    for (auto step = start; step != steps.end() && step->x < start->x + width; ++step) y = std::max(y, step->y);
    // Among equal heights the leftmost stays.
    if (y + height <= size && (!best || y < best->y)) best = Vector2Int{start->x, y};
  }
  if (!best) return best;

  const int end = best->x + width;
  std::vector<Step> after;
  // Rebuilds the steps so that they still cover the page's width in order, without overlap. A 32 x
  // 32 place on an empty page of 1024 leaves {0, 32, 32} and {32, 0, 992}; steps wholly beneath
  // the picture vanish.
  for (const Step& step : steps) {
    if (step.x == best->x) after.push_back({best->x, best->y + height, width});
    const int left = step.x < best->x ? step.x : std::max(step.x, end), right = step.x + step.width;
    if (left < right) after.push_back({left, step.y, right - left});
  }
  steps.swap(after);
  return best;
}

Sprite Atlas::Add(const Picture& picture) {
  const Vector2 size{static_cast<float>(picture.width), static_cast<float>(picture.height)};
  if (picture.width <= 0 || picture.height <= 0) return {};
  const int width = picture.width + 2 * GAP, height = picture.height + 2 * GAP;
  if (HasOwnTexture(width, height, pageSize_)) {
    ++ownTextures_;
    return {std::make_shared<Texture>(picture, filter_), {0, 0, 1, 1}, size};
  }

  std::optional<Vector2Int> place;
  auto page = std::ranges::find_if(pages_, [&](Page& candidate) {
    // The search stops at the first success, so this place belongs to the page found.
    place = Place(candidate, width, height);
    return place.has_value();
  });
  if (page == pages_.end()) {
    const auto texture = std::make_shared<Texture>(Picture(pageSize_, pageSize_), filter_);
    page = pages_.insert(page, Page{texture, {{0, 0, pageSize_}}});
    // Fits for certain: what is larger than a page got its own texture.
    place = Place(*page, width, height);
  }
  CopyWithEdges(picture, page->texture->Change(place->y, height), *place + Vector2Int{GAP, GAP});
  return {page->texture, page->texture->Part(place->x + GAP, place->y + GAP, picture.width, picture.height), size};
}

Sprite Atlas::Add(std::string_view name, const Picture& picture) {
  // Sprites handed out earlier under this name go on showing the old picture.
  return names_.insert_or_assign(std::string(name), Add(picture)).first->second;
}

Sprite Atlas::Find(std::string_view name) const {
  const auto found = names_.find(name);
  return found != names_.end() ? found->second : Sprite{};
}

}  // namespace engine
