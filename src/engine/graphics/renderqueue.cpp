/*
 * Gathers the things of one frame in flat lists. Each Add goes through Append for what all items
 * have in common and then fills in its own kind of content. Shader values and line styles lie in
 * lists of their own that items point into by index, so Clear has to empty all three together.
 */
#include "engine/graphics/renderqueue.h"

namespace engine {

// The reference holds only until the next Append, which may move the items.
RenderQueue::Item& RenderQueue::Append(const Placement& placement, const Color& color, const ShaderValues* values) {
  Item& item = items_.emplace_back();
  item.placement = placement;
  item.color = color;
  if (values) {
    // With 5 values stored and 2 given, the item gets firstValue 5 and valueCount 2.
    item.firstValue = static_cast<uint32_t>(values_.size());
    item.valueCount = static_cast<uint32_t>(values->All().size());
    values_.insert(values_.end(), values->All().begin(), values->All().end());
  }
  return item;
}

void RenderQueue::Add(const Placement& placement, const std::shared_ptr<Mesh>& mesh,
                      const std::shared_ptr<Material>& material, const Color& color, const ShaderValues* values) {
  if (!mesh) return;
  Item& item = Append(placement, color, values);
  item.mesh = mesh;
  item.material = material;
}

void RenderQueue::Add(const Placement& placement, const Sprite& sprite, const Color& color,
                      const std::shared_ptr<Material>& material, const ShaderValues* values,
                      const std::shared_ptr<const SpriteMask>& mask) {
  Item& item = Append(placement, color, values);
  item.sprite = sprite;
  item.material = material;
  item.mask = mask;
}

void RenderQueue::Add(const Placement& placement, const std::shared_ptr<LineMesh>& lines, const LineStyle& style) {
  // Turned away before anything is stored, so no style is left without an item.
  if (!lines || lines->SegmentCount() == 0) return;
  Item& item = Append(placement, style.color, nullptr);
  item.lines = lines;
  // The index that the push below will fill.
  item.style = static_cast<uint32_t>(styles_.size());
  styles_.push_back(style);
}

void RenderQueue::Add(const Placement& placement, const std::shared_ptr<const DrawList>& list, const Color& color) {
  if (list) Append(placement, color, nullptr).list = list;
}

void RenderQueue::Clear() {
  items_.clear();
  values_.clear();
  styles_.clear();
}

}  // namespace engine
