/*
 * Flattens the tree of rectangles below a canvas into entries from back to front and cuts these
 * into parts with a draw list each. Draw, FindHits and AddSpots first call FindPlaces, which does
 * nothing while the places are known; otherwise Collect walks the tree and Divide matches the new
 * parts with the old. Redraw marks a single part, and Draw makes only marked parts again. FadeOut
 * draws the entries of a hidden object into a list of their own, which later frames show ever
 * fainter.
 */
#include "engine/ui/canvaspicture.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "engine/base/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphic.h"
#include "engine/ui/mask.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

// EndsPart wants the upper five bits of a 32-bit product to be zero, which about one number in 32
// fulfils. This limit holds where none does for long.
constexpr size_t MAX_PART = 128;
// Shadows and texts reach beyond their rectangle.
constexpr float OVERHANG = 64;

// Parts end at graphics that are chosen by their number, so that one that comes or goes leaves the others' parts alone.
bool EndsPart(uint32_t id) { return (id * 2654435761u) >> 27 == 0; }

}  // namespace

// Handed down by value: what an element changes holds for its children, but not for its siblings.
struct CanvasPicture::Surroundings {
  Vector2 origin;  // the parent's pivot, before the transform
  std::shared_ptr<const Matrix4> transform;
  Rect clip;
  float scale = 1, alpha = 1;
  bool catchesPointer = true, isTop = false;
};

// Also while the places are unknown: a part whose graphics have stayed where they were is kept.
void CanvasPicture::Redraw(const Graphic& graphic) {
  // The index is from the last Divide. If the graphic has since moved to another part, Divide
  // finds that part's entries different and marks it itself.
  if (graphic.part_ < parts_.size()) parts_[graphic.part_]->changed = true;
}

void CanvasPicture::FindPlaces(const Canvas& canvas) {
  if (std::exchange(placesKnown_, true)) return;
  // The old parts still count in the old entries, so Divide needs both.
  const std::vector<Entry> before = std::exchange(entries_, {});
  entries_.reserve(before.size());
  const Rectangle& root = *Rectangle::Of(canvas.Object());
  Collect(root, {.origin = root.Pivot() * root.Size(),
                 .clip = {0, 0, root.Width(), root.Height()},
                 .scale = canvas.Scale(),
                 .isTop = true});
  Divide(before);
}

void CanvasPicture::Collect(const Rectangle& rectangle, Surroundings around) {
  const SceneObject& object = rectangle.Object();
  // The root's own position and scale put the canvas on the screen. Entries are in canvas pixels,
  // so they must not contain them.
  if (!around.isTop) {
    around.origin += Vector2(object.LocalPosition());
    if (object.LocalRotation() != Quaternion{} || object.LocalScale() != Vector3{1, 1, 1}) {
      // From here on, places count from the element's pivot, and the matrix does the rest. With an
      // origin of 100, 50, an element at 20, 0 with a scale of 2 gets a matrix that moves by 120,
      // 50. A child at 10, 0 in it then lies at 120 + 10 * 2 = 140, 50.
      const Matrix4 own = Matrix4::Transform(Vector3(around.origin), object.LocalRotation(), object.LocalScale());
      around.transform = std::make_shared<Matrix4>(around.transform ? *around.transform * own : own);
      around.origin = {};
      around.scale *= std::max(std::abs(object.LocalScale().x), std::abs(object.LocalScale().y));
    }
  }
  around.isTop = false;
  const Rect local = rectangle.Local();
  const Rect rect{around.origin.x + local.x, around.origin.y + local.y, local.width, local.height};
  // Long lists: a row outside is left out with all that it holds.
  const bool hasSize = rect.width > 0 && rect.height > 0;
  // Under a transform `rect` is in another space than `clip`, so the two can't be compared. A
  // rectangle without a size doesn't tell where its children lie.
  if (rectangle.IsDriven() && hasSize && !around.transform && !around.clip.Overlaps(rect.Grown(OVERHANG))) return;
  const Rectangle::Parts& parts = rectangle.GetParts();
  // Set before the graphics are added, so a mask cuts those of its own object too. A turned one
  // cuts by the upright box around it.
  if (parts.mask)
    around.clip = around.clip.Intersection(around.transform ? BoundingBox(*around.transform, rect) : rect);
  if (const CanvasGroup* group = parts.canvasGroup) {
    // Drops what came from above before the group's own values are applied. With 0.5 from above
    // and an alpha of 0.8 the result is 0.4, or 0.8 if the group ignores its parents.
    if (group->IgnoresParents()) around.alpha = 1, around.catchesPointer = true;
    around.alpha *= group->Alpha();
    around.catchesPointer &= group->CatchesPointer();
  }
  // Its own graphics come before those of its children, so children are drawn over it and are
  // pointed at first.
  for (Graphic* graphic : parts.graphics)
    entries_.push_back({graphic, graphic->id_, rect, around.clip, around.transform, around.scale, around.alpha,
                        around.catchesPointer});
  for (const auto& child : object.Children())
    if (child->IsActiveSelf())
      if (const Rectangle* below = Rectangle::Of(*child)) Collect(*below, around);
}

void CanvasPicture::Divide(const std::vector<Entry>& before) {
  std::unordered_map<uint32_t, std::unique_ptr<Part>> known;  // by their first graphic
  // The ranges of the parts must still fit `before`. The ids are read from there, since the
  // graphics themselves may be gone.
  for (auto& part : parts_) known.emplace(before[part->first].id, std::move(part));
  parts_.clear();
  for (size_t first = 0, end; first < entries_.size(); first = end) {
    // Starts one further on, so a part has at least one entry. The graphic that ends a part
    // belongs to it: 300 entries without such a graphic make parts of 128, 128 and 44.
    for (end = first + 1; end < entries_.size() && end - first < MAX_PART; ++end)
      if (EndsPart(entries_[end - 1].id)) break;
    const auto found = known.find(entries_[first].id);
    auto part = found != known.end() ? std::move(found->second) : std::make_unique<Part>();
    // Keeps a mark that Redraw has set. Entries compare their transforms by address, and Collect
    // makes new ones, so parts with turned or scaled elements are drawn again after each
    // collecting.
    part->changed |= !std::equal(entries_.begin() + first, entries_.begin() + end, before.begin() + part->first,
                                 before.begin() + part->end);
    part->first = first, part->end = end;
    // The part is added just below, so the present size is its index.
    for (size_t i = first; i < end; ++i) entries_[i].graphic->part_ = parts_.size();
    parts_.push_back(std::move(part));
  }
}

const std::vector<const DrawList*>& CanvasPicture::Draw(const Canvas& canvas) {
  FindPlaces(canvas);
  lists_.clear();
  for (const auto& part : parts_) {
    // The mark is taken away as it is read, so an unchanged part keeps its list in the next frame.
    if (std::exchange(part->changed, false))
      Draw(part->list, std::span(entries_).subspan(part->first, part->end - part->first));
    if (!part->list.Empty()) lists_.push_back(&part->list);
  }
  const double now = TheClock().Time();
  // Comes before pointers into `leaving_` are taken, as erasing moves the rest. It also removes
  // those with zero seconds, so the division below never meets a zero.
  std::erase_if(leaving_, [now](const Leaving& one) { return one.end <= now; });
  for (Leaving& one : leaving_) {
    // Fades a new copy of the full list each time, not the one from the last frame: with 0.2 of
    // 0.5 seconds left, the share is 0.4.
    one.faded = one.list;
    one.faded.Fade(static_cast<float>(one.end - now) / one.seconds);
    lists_.push_back(&one.faded);
  }
  return lists_;
}

// Its objects may be gone by the next frame, so it is drawn now, where it was last seen.
void CanvasPicture::FadeOut(const SceneObject& hidden, float seconds) {
  if (lists_.empty()) return;
  std::unordered_set<const Graphic*> graphics;
  for (const Graphic* graphic : hidden.GetAllInChildren<Graphic>()) graphics.insert(graphic);
  std::vector<Entry> seen;
  // An entry may point to a graphic that is gone, so the pointer is followed only once it is found
  // among the living ones below `hidden`.
  std::ranges::copy_if(entries_, std::back_inserter(seen), [&](const Entry& entry) {
    return graphics.contains(entry.graphic) && entry.graphic->id_ == entry.id;
  });
  Leaving& leaving = leaving_.emplace_back();
  leaving.end = TheClock().Time() + seconds, leaving.seconds = seconds;
  Draw(leaving.list, seen);
}

void CanvasPicture::Draw(DrawList& list, std::span<const Entry> entries) {
  list.Clear();
  const Rect* clip = nullptr;
  const Matrix4* transform = nullptr;
  for (const Entry& entry : entries) {
    if (entry.alpha <= 0 || entry.clip.width <= 0 || entry.clip.height <= 0) continue;
    const bool hasSize = entry.rect.width > 0 && entry.rect.height > 0;
    // Leaves out what can't be seen, under the same conditions as Collect, but here for graphics
    // whose rectangles aren't driven too.
    if (!entry.transform && hasSize && !entry.clip.Overlaps(entry.rect.Grown(OVERHANG))) continue;
    if (!clip || *clip != entry.clip) {
      if (clip) list.PopClip();
      // Clips are in canvas pixels, so the last element's transform must be off before the next
      // clip is set. `transform` becomes null to match, and a turned entry sets its own again
      // below.
      list.SetTransform({});
      list.PushClip(entry.clip);
      clip = &entry.clip, transform = nullptr;
    }
    if (transform != entry.transform.get()) {
      transform = entry.transform.get();
      list.SetTransform(transform ? *transform : Matrix4());
    }
    entry.graphic->Draw(list, {entry.rect, entry.scale, entry.alpha});
  }
}

bool CanvasPicture::Entry::CanBePointedAt() const { return catchesPointer && graphic->CatchesPointer(); }

// Goes from front to back. The clip is tested with the position on the canvas, the rectangle with
// the position taken back through the element's transform.
void CanvasPicture::FindHits(const Canvas& canvas, Vector2 position, std::vector<PointerHit>& hits) {
  FindPlaces(canvas);
  const SceneObject* last = nullptr;
  for (size_t i = entries_.size(); i-- > 0;) {
    const Entry& entry = entries_[i];
    if (!entry.CanBePointedAt() || !entry.clip.Contains(position)) continue;
    const Vector2 point =
        entry.transform ? Vector2(entry.transform->Inverse().TransformPoint(Vector3(position))) : position;
    SceneObject& object = entry.graphic->Object();
    // Graphics of one object follow one another in the entries, so comparing with the last object
    // hit is enough to report it once.
    if (&object == last || !entry.rect.Grown(entry.graphic->HitMargin()).Contains(point)) continue;
    last = &object;
    // Canvases are asked from front to back.
    hits.push_back({.object = &object, .order = canvas.Order(), .distance = static_cast<float>(hits.size())});
  }
}

void CanvasPicture::AddSpots(const Canvas& canvas, std::vector<PointerSpot>& spots) {
  FindPlaces(canvas);
  const float scale = canvas.Scale();
  for (const Entry& entry : entries_) {
    if (!entry.CanBePointedAt()) continue;
    const Rect rect = entry.rect.Grown(entry.graphic->HitMargin());
    // Only the visible part counts, then in screen pixels: a rectangle from 10 to 60 under a clip
    // that ends at 40 is 30 wide, and at a scale of 2 the spot starts at 20 and is 60 wide.
    const Rect seen = entry.clip.Intersection(entry.transform ? BoundingBox(*entry.transform, rect) : rect);
    if (seen.width > 0 && seen.height > 0)
      spots.push_back({&entry.graphic->Object(),
                       {seen.x * scale, seen.y * scale, seen.width * scale, seen.height * scale},
                       canvas.Order()});
  }
}

}  // namespace engine
