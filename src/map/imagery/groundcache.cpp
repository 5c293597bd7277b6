#include "map/imagery/groundcache.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/scene/sceneobject.h"
#include "map/imagery/ground.h"
#include "map/layers.h"

namespace corvantis {
namespace {

using engine::Rect;
using engine::Vector2;

constexpr int SIDE = 384;          // of a piece, in pixels
constexpr int PIECES_A_FRAME = 4;  // of those in sight; one of those around the screen

const std::shared_ptr<engine::Material>& PieceMaterial() {
  static const auto material = [] {
    engine::DefineShader(
        {.name = "groundPiece",
         .code = "vec4 Surface() { return texelFetch(image, ivec2(uv * " + std::to_string(SIDE) + ".0), 0); }"});
    return std::make_shared<engine::Material>(
        engine::Material{.shader = "groundPiece", .blend = engine::Blend::OPAQUE, .depthTest = false});
  }();
  return material;
}

}  // namespace

Rect GroundCache::Sheet::AreaOf(Cell cell) const {
  const float side = SIDE / pixelsPerUnit;
  return {origin.x + cell.first * side, origin.y + cell.second * side, side, side};
}

std::vector<GroundCache::Cell> GroundCache::Sheet::CellsIn(const Rect& ground) const {
  const Vector2 from = (ground.Min() - origin) * pixelsPerUnit / SIDE,
                to = (ground.Max() - origin) * pixelsPerUnit / SIDE;
  std::vector<Cell> cells;
  for (int column = static_cast<int>(std::floor(from.x)); column < to.x; ++column)
    for (int row = static_cast<int>(std::floor(from.y)); row < to.y; ++row) cells.emplace_back(column, row);
  return cells;
}

void GroundCache::Sheet::DropAllBut(const std::vector<Cell>& cells) {
  std::erase_if(pieces, [&](const auto& piece) {
    if (std::ranges::binary_search(cells, piece.first)) return false;
    spare.push_back(piece.second);
    return true;
  });
}

void GroundCache::Created() {
  sortingLayer = GROUND_SORTING_LAYER;
  for (engine::View* view : Object().GetAllInChildren<engine::View>()) {
    if (view == this || view->sortingLayer != GROUND_SORTING_LAYER) continue;
    view->SetEnabled(false);
    views_.push_back(view);
  }
}

void GroundCache::ShowViews(engine::RenderQueue& queue, const engine::Camera& camera) const {
  for (const engine::View* view : views_)
    if (view) view->Show(queue, camera);
}

void GroundCache::Show(engine::RenderQueue& queue, const engine::Camera& camera) const {
  const float pixelsPerUnit = GroundScale(camera) * camera.density;
  if (!(pixelsPerUnit > 0)) return;
  if ((camera.rotation * engine::FORWARD).y > -0.9999f) return ShowViews(queue, camera);  // pieces are seen from above
  const Rect seen = GroundSeen(camera);
  if (pixelsPerUnit != sheet_.pixelsPerUnit || camera.density != sheet_.density) {
    sheet_.DropAllBut({});
    sheet_.pixelsPerUnit = pixelsPerUnit;
    sheet_.density = camera.density;
    sheet_.origin = seen.Min();
    return ShowViews(queue, camera);
  }

  const std::vector<Cell> inSight = sheet_.CellsIn(seen), near = sheet_.CellsIn(seen.Grown(SIDE / 2 / pixelsPerUnit));
  sheet_.DropAllBut(near);
  if (Fill(inSight, 0, camera))
    Fill(near, 1, camera);
  else if (!Fill(inSight, PIECES_A_FRAME, camera))
    return ShowViews(queue, camera);

  // Pieces stay sharp on whole pixels.
  const Vector2 moved = (seen.Min() - sheet_.origin) * pixelsPerUnit;
  const Vector2 shift = (moved - Vector2{engine::Round(moved.x), engine::Round(moved.y)}) / pixelsPerUnit;
  for (const Cell& cell : inSight) ShowPiece(queue, cell, shift);
}

bool GroundCache::Fill(const std::vector<Cell>& cells, int most, const engine::Camera& camera) const {
  for (const Cell& cell : cells) {
    if (sheet_.pieces.contains(cell)) continue;
    if (most-- == 0) return false;
    Paint(cell, camera);
  }
  return true;
}

void GroundCache::Paint(Cell cell, engine::Camera camera) const {
  if (sheet_.spare.empty()) sheet_.spare.push_back(std::make_shared<engine::Texture>(SIDE, SIDE));
  camera.target = sheet_.pieces[cell] = std::move(sheet_.spare.back());
  sheet_.spare.pop_back();

  const Rect area = sheet_.AreaOf(cell);
  camera.position = {area.Center().x, camera.position.y, area.Center().y};
  camera.orthographic = true;
  camera.size = area.height / 2;
  camera.viewport = {0, 0, 1, 1};
  ShowViews(pieceQueue_, camera);
  engine::Renderer::Current()->Draw(pieceQueue_, camera);
  pieceQueue_.Clear();
}

void GroundCache::ShowPiece(engine::RenderQueue& queue, Cell cell, Vector2 shift) const {
  const Rect area = sheet_.AreaOf(cell);
  const Vector2 center = area.Center() + shift;
  engine::Placement placement = Place();
  placement.transform = OnGround({center.x, 0, center.y}, area.width);
  queue.Add(placement, engine::Sprite{sheet_.pieces.at(cell)}, engine::WHITE, PieceMaterial());
}

}  // namespace corvantis
