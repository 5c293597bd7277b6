// Without a graphics card the map is too dear to draw in every frame. This takes over the views on and below its
// object, which must not change any more, and keeps their picture in pieces for as long as the camera keeps its height.
// While the camera zooms or outruns the pieces, the views are shown themselves: the picture is the same either way.
#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/view/view.h"

namespace corvantis {

class GroundCache final : public engine::View {
 public:
  void Show(engine::RenderQueue& queue, const engine::Camera& camera) const override;

 private:
  using Cell = std::pair<int, int>;  // column and row, from the origin to the east and to the north
  // The pieces for one height.
  struct Sheet {
    float pixelsPerUnit = 0, density = 0;
    engine::Vector2 origin;
    std::map<Cell, std::shared_ptr<engine::Texture>> pieces;
    std::vector<std::shared_ptr<engine::Texture>> spare;

    engine::Rect AreaOf(Cell cell) const;
    std::vector<Cell> CellsIn(const engine::Rect& ground) const;
    void DropAllBut(const std::vector<Cell>& cells);
  };

  void Created() override;
  void ShowViews(engine::RenderQueue& queue, const engine::Camera& camera) const;
  // Paints at most so many of those that are missing, and tells whether all are there then.
  bool Fill(const std::vector<Cell>& cells, int most, const engine::Camera& camera) const;
  void Paint(Cell cell, engine::Camera camera) const;
  void ShowPiece(engine::RenderQueue& queue, Cell cell, engine::Vector2 shift) const;

  std::vector<engine::Ref<engine::View>> views_;
  mutable Sheet sheet_;
  mutable engine::RenderQueue pieceQueue_;  // kept for its memory
};

}  // namespace corvantis
