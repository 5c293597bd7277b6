// What a canvas shows: its graphics in their order, with their places, cut and faded as they are. The picture is
// kept in parts of some dozen graphics, so that a change draws only its own part again.
#pragma once
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/graphics/drawlist.h"
#include "engine/input/pointer.h"

namespace engine {

class Canvas;
class Graphic;
class Rectangle;

class CanvasPicture {
 public:
  void PlacesChanged() { placesKnown_ = false; }
  void Redraw(const Graphic& graphic);
  void FadeOut(const SceneObject& hidden, float seconds);

  const std::vector<const DrawList*>& Draw(const Canvas& canvas);
  // `position` is in canvas pixels.
  void FindHits(const Canvas& canvas, Vector2 position, std::vector<PointerHit>& hits);
  void AddSpots(const Canvas& canvas, std::vector<PointerSpot>& spots);

 private:
  struct Surroundings;
  struct Entry {
    Graphic* graphic;
    uint32_t id;                               // of the graphic: another one may get its address
    Rect rect;                                 // in canvas pixels, before the transform
    Rect clip;                                 // in canvas pixels
    std::shared_ptr<const Matrix4> transform;  // of elements that are turned or scaled
    float scale, alpha;
    bool catchesPointer;
    bool operator==(const Entry&) const = default;
    bool CanBePointedAt() const;
  };
  struct Part {
    size_t first = 0, end = 0;
    DrawList list;
    bool changed = true;
  };

  struct Leaving {
    DrawList list, faded;
    double end;
    float seconds;
  };

  void FindPlaces(const Canvas& canvas);
  void Collect(const Rectangle& rectangle, Surroundings around);
  void Divide(const std::vector<Entry>& before);
  static void Draw(DrawList& list, std::span<const Entry> entries);

  std::vector<Entry> entries_;  // from back to front
  std::vector<std::unique_ptr<Part>> parts_;
  std::vector<Leaving> leaving_;
  std::vector<const DrawList*> lists_;
  bool placesKnown_ = false;
};

}  // namespace engine
