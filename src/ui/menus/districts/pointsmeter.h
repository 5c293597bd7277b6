// Career points as a row of cells: those that are spent, those that a district would take, and the rest.
#pragma once
#include "engine/ui/graphic.h"

namespace corvantis {

class PointsMeter final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "PointsMeter";
  static void Describe(engine::Members<PointsMeter>& members);
  PointsMeter() : Graphic(false) {}

  void Set(int all, int spent, int wanted);
  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  int all_ = 0, spent_ = 0, wanted_ = 0;
  engine::Color wantedColor_, track_;
};

}  // namespace corvantis
