#include "map/imagery/tilemeshes.h"

#include "engine/graphics/drawlist.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderqueue.h"
#include "map/imagery/ground.h"

namespace corvantis {
namespace {

using MapLook::Layer;

constexpr size_t POINTS_A_SQUARE = 700;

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

// Many lines are divided among squares, so that those out of sight cost nothing. Only where their order is not seen.
int SquaresASide(const Layer& layer, const std::vector<const TileDrawing::Lines*>& parts) {
  size_t points = 0;
  for (const TileDrawing::Lines* part : parts) points += part->points.size() / 2;
  return layer.HasOneColor() ? 1 + static_cast<int>(std::sqrt(points / POINTS_A_SQUARE)) : 1;
}

std::vector<std::shared_ptr<engine::LineMesh>> MakeLines(const Layer& layer, const TileDrawing::Detail& detail,
                                                         TileScale scale) {
  const auto parts = PartsOf(layer, detail.lines);
  const int side = SquaresASide(layer, parts);
  const auto squareAt = [side](int place) { return std::min(place * side / TileDrawing::SIZE, side - 1); };
  std::vector<std::shared_ptr<engine::LineMesh>> meshes(side * side);
  std::vector<engine::Vector3> line;
  for (const TileDrawing::Lines* part : parts) {
    const MapLook::Feature& look = MapLook::Of(part->feature);
    const uint16_t* point = part->points.data();
    for (const size_t count : part->counts) {
      if (count == 0) continue;
      auto& mesh = meshes[squareAt(point[count / 2 * 2]) * side + squareAt(point[count / 2 * 2 + 1])];
      if (!mesh) mesh = std::make_shared<engine::LineMesh>();
      for (line.clear(); line.size() < count; point += 2) line.push_back(scale.Place(point[0], point[1]));
      mesh->Add(line, {look.meters * scale.unitsPerMeter, look.pixels}, layer.color.value_or(look.color));
    }
  }
  std::erase(meshes, nullptr);
  return meshes;
}

}  // namespace

TileMeshes::TileMeshes(const TileDrawing& drawing, TileScale scale) : unitsPerMeter_(scale.unitsPerMeter) {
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

void TileMeshes::Show(engine::RenderQueue& queue, engine::Placement placement, float pixelsPerUnit) const {
  const float pixelsPerMeter = pixelsPerUnit * unitsPerMeter_;
  const auto& shapes = pixelsPerMeter < TileDrawing::FAR_SCALE ? far_ : near_;
  for (size_t i = 0; i < shapes.size(); ++i, ++placement.order) {
    const Layer& layer = MapLook::LAYERS[i];
    const engine::Color tint = engine::WHITE.WithAlpha(MapLook::Presence(layer.fromScale, pixelsPerMeter));
    if (tint.a == 0) continue;
    queue.Add(placement, shapes[i].areas, FlatMaterial(tint.a < 1), tint);
    const engine::LineStyle style{.color = tint,
                                  .widen = layer.widen,
                                  .dash = layer.dash,
                                  .gap = layer.gap,
                                  .period = MapLook::LEAST_DASH_METERS * unitsPerMeter_};
    for (const auto& lines : shapes[i].lines) queue.Add(placement, lines, style);
  }
}

}  // namespace corvantis
