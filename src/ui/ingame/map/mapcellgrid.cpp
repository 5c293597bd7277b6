#include "ui/ingame/map/mapcellgrid.h"

#include "core/math/gridfunctions.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/meshview.h"
#include "engine/view/textview.h"
#include "map/data/mapgrid.h"
#include "map/layers.h"

namespace corvantis {
namespace {

constexpr float LABEL_PIXELS_PER_CELL = 64;

void AddCellSquare(engine::Mesh& mesh, engine::Vector3 center, float side, uint32_t color) {
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  for (const engine::Vector2 corner : {engine::Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
    mesh.positions.push_back(center + engine::Vector3{corner.x - 0.5f, 0, corner.y - 0.5f} * side);
    mesh.uv.push_back(corner);
    mesh.colors.push_back(color);
  }
  for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(first + corner);
}

}  // namespace

MapCellGrid& MapCellGrid::Create(std::string name, const MapGrid& map, int cellsPerTile, float spacing) {
  MapCellGrid& grid = engine::World::Current().Create(std::move(name)).Add<MapCellGrid>();
  grid.width_ = map.gridSpanW * cellsPerTile;
  grid.height_ = map.gridSpanH * cellsPerTile;
  grid.cellSize_ = map.WorldSize().x / static_cast<float>(grid.width_);
  grid.spacing_ = spacing;
  grid.view_ = &grid.Object().Add<engine::MeshView>();
  grid.view_->sortingLayer = GRIDS_SORTING_LAYER;
  grid.view_->SetEnabled(false);
  return grid;
}

void MapCellGrid::Colorize(engine::Vector2Int cell, engine::Color color) {
  if (!GridFunctions::ValidateCell(cell, width_, height_)) return;
  const uint32_t packed = engine::DrawList::Pack(color);
  const auto [entry, isNew] = colors_.try_emplace({cell.x, cell.y}, packed);
  changed_ |= isNew || std::exchange(entry->second, packed) != packed;
}

void MapCellGrid::Label(engine::Vector2Int cell, std::string text) {
  if (!GridFunctions::ValidateCell(cell, width_, height_)) return;
  if (text.empty()) {
    if (const auto label = labels_.extract({cell.x, cell.y})) label.mapped()->Object().Destroy();
    return;
  }
  engine::Ref<engine::TextView>& label = labels_[{cell.x, cell.y}];
  if (!label) label = &CreateLabel(cell);
  label->SetText(std::move(text));
}

engine::TextView& MapCellGrid::CreateLabel(engine::Vector2Int cell) {
  engine::SceneObject& object = engine::World::Current().Create("label", &Object());
  object.SetPosition(GridFunctions::GetCellCenter(cell, cellSize_));
  object.SetLocalRotation(engine::Quaternion::Euler({90, 0, 0}));
  auto& label = object.Add<engine::TextView>();
  label.SetPixelsPerUnit(LABEL_PIXELS_PER_CELL / cellSize_);
  return label;
}

void MapCellGrid::Remove(engine::Vector2Int cell) {
  changed_ |= colors_.erase({cell.x, cell.y}) > 0;
  Label(cell, {});
}

void MapCellGrid::Clear() {
  changed_ |= !colors_.empty();
  colors_.clear();
  for (const auto& [cell, label] : std::exchange(labels_, {})) label->Object().Destroy();
}

void MapCellGrid::LateUpdate() {
  if (!std::exchange(changed_, false)) return;
  view_->mesh = std::make_shared<engine::Mesh>();
  for (const auto& [cell, color] : colors_)
    AddCellSquare(*view_->mesh, GridFunctions::GetCellCenter({cell.first, cell.second}, cellSize_),
                  cellSize_ - spacing_, color);
  view_->mesh->Changed();
  view_->SetEnabled(!colors_.empty());
}

}  // namespace corvantis
