// What stands in the world in this frame. Components add what they show; every camera then draws what is on its
// layers and in its sight. It holds no state from frame to frame.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/math.h"
#include "engine/graphics/linemesh.h"
#include "engine/graphics/shadervalues.h"
#include "engine/graphics/sprite.h"

namespace engine {

class DrawList;
class Mesh;
struct Material;

// Cuts a sprite by another one's picture: only where that is at least as opaque as the cut-off (or, turned
// round, only where it isn't) the sprite is seen.
struct SpriteMask {
  Sprite sprite = {};
  Matrix4 transform = {};  // of the mask in the world, one unit wide and high around its centre
  float cutOff = 0.5f;
  bool inverted = false;
};

// Where something is and when it is drawn: by sorting layer, then by order, then by the material's order, then
// from far to near. What shares a group stays together there, and follows `inner` within.
struct Placement {
  Matrix4 transform = {};
  uint8_t layer = 0;  // 0 to 31: which cameras see it
  int16_t sortingLayer = 0;
  int32_t order = 0;
  uint32_t group = 0;          // 0: none
  Vector3 groupPosition = {};  // what counts as the place of the whole group
  int32_t inner = 0;
};

class RenderQueue {
 public:
  struct Item {
    Placement placement;
    Color color;
    std::shared_ptr<Mesh> mesh;  // exactly one of mesh, lines, list; a sprite has none
    std::shared_ptr<LineMesh> lines;
    std::shared_ptr<const DrawList> list;
    std::shared_ptr<Material> material;
    Sprite sprite;
    std::shared_ptr<const SpriteMask> mask;
    uint32_t style = 0;  // of lines
    uint32_t firstValue = 0, valueCount = 0;
  };
  using Value = std::pair<ValueName, Vector4>;

  void Add(const Placement& placement, const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material,
           const Color& color = WHITE, const ShaderValues* values = nullptr);
  // One unit wide and high around its place; the transform's scale gives the size. Without a material it is plain.
  void Add(const Placement& placement, const Sprite& sprite, const Color& color = WHITE,
           const std::shared_ptr<Material>& material = nullptr, const ShaderValues* values = nullptr,
           const std::shared_ptr<const SpriteMask>& mask = nullptr);
  void Add(const Placement& placement, const std::shared_ptr<LineMesh>& lines, const LineStyle& style);
  // Texts, markers and billboards: what a canvas could show, one canvas pixel being one unit before the transform.
  void Add(const Placement& placement, const std::shared_ptr<const DrawList>& list, const Color& color = WHITE);
  void Clear();

  const std::vector<Item>& Items() const { return items_; }
  const LineStyle& Style(const Item& item) const { return styles_[item.style]; }
  std::span<const Value> Values(const Item& item) const { return {values_.data() + item.firstValue, item.valueCount}; }

 private:
  Item& Append(const Placement& placement, const Color& color, const ShaderValues* values);

  std::vector<Item> items_;
  std::vector<Value> values_;
  std::vector<LineStyle> styles_;
};

}  // namespace engine
