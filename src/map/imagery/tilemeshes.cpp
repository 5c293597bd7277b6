#include "map/imagery/tilemeshes.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderqueue.h"

namespace corvantis {
namespace {

using MapLook::Layer;

// The parts that belong to a layer, the lowest feature first.
template <class Part>
std::vector<const Part*> PartsOf(const Layer& layer, const std::vector<std::shared_ptr<Part>>& all) {
  std::vector<const Part*> parts;
  for (const auto& part : all)
    if (part->feature >= layer.first && part->feature <= layer.last) parts.push_back(part.get());
  std::ranges::stable_sort(parts, {}, &Part::feature);
  return parts;
}

std::shared_ptr<engine::Mesh> MakeAreas(const Layer& layer, const TileDrawing::Detail& detail, TileScale scale) {
  auto mesh = std::make_shared<engine::Mesh>();
  for (const TileDrawing::Areas* part : PartsOf(layer, detail.areas)) {
    const auto first = static_cast<uint32_t>(mesh->positions.size());
    for (size_t i = 0; i < part->points.size(); i += 2)
      mesh->positions.push_back(scale.Place(part->points[i], part->points[i + 1]));
    mesh->colors.resize(mesh->positions.size(), engine::DrawList::Pack(MapLook::Of(part->feature).color));
    for (const uint16_t corner : part->triangles) mesh->indices.push_back(first + corner);
  }
  mesh->Changed();
  return mesh->indices.empty() ? nullptr : mesh;
}

std::shared_ptr<engine::LineMesh> MakeLines(const Layer& layer, const TileDrawing::Detail& detail, TileScale scale) {
  auto mesh = std::make_shared<engine::LineMesh>();
  std::vector<engine::Vector3> line;
  for (const TileDrawing::Lines* part : PartsOf(layer, detail.lines)) {
    const MapLook::Feature& look = MapLook::Of(part->feature);
    const uint16_t* point = part->points.data();
    for (const size_t count : part->counts) {
      for (line.clear(); line.size() < count; point += 2) line.push_back(scale.Place(point[0], point[1]));
      mesh->Add(line, {look.meters * scale.unitsPerMeter, look.pixels}, layer.color.value_or(look.color));
    }
  }
  return mesh->SegmentCount() == 0 ? nullptr : mesh;
}

std::shared_ptr<engine::Material> MakeFlatMaterial(engine::Blend blend) {
  engine::DefineShader({.name = "flat", .code = "vec4 Surface() { return color; }"});
  return std::make_shared<engine::Material>(engine::Material{.shader = "flat", .blend = blend, .depthTest = false});
}

}  // namespace

float GroundScale(const engine::Camera& camera) {
  return camera.PixelsPerUnit(std::max(camera.position.y, camera.nearPlane)) / camera.density;
}

const std::shared_ptr<engine::Material>& FlatMaterial(bool blended) {
  static const auto opaque = MakeFlatMaterial(engine::Blend::OPAQUE), alpha = MakeFlatMaterial(engine::Blend::ALPHA);
  return blended ? alpha : opaque;
}

TileMeshes::TileMeshes(const TileDrawing& drawing, TileScale scale) {
  for (size_t i = 0; i < MapLook::LAYERS.size(); ++i) {
    const Layer& layer = MapLook::LAYERS[i];
    const auto make = [&](const TileDrawing::Detail& detail) {
      return layer.IsAreas() ? Shapes{.areas = MakeAreas(layer, detail, scale)}
                             : Shapes{.lines = MakeLines(layer, detail, scale)};
    };
    near_[i] = make(drawing.near);
    far_[i] = layer.HasFarForm() ? make(drawing.far) : near_[i];
  }
}

void TileMeshes::Show(engine::RenderQueue& queue, engine::Placement placement, float pixelsPerMeter) const {
  const auto& shapes = pixelsPerMeter < TileDrawing::FAR_SCALE ? far_ : near_;
  for (size_t i = 0; i < shapes.size(); ++i, ++placement.order) {
    const Layer& layer = MapLook::LAYERS[i];
    const engine::Color tint = engine::WHITE.WithAlpha(MapLook::Presence(layer.fromScale, pixelsPerMeter));
    if (tint.a == 0) continue;
    queue.Add(placement, shapes[i].areas, FlatMaterial(tint.a < 1), tint);
    queue.Add(placement, shapes[i].lines, {.color = tint, .widen = layer.widen, .dash = layer.dash, .gap = layer.gap});
  }
}

}  // namespace corvantis
