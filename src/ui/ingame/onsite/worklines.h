#pragma once
#include <vector>

#include "engine/ui/graphic.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

// Lines over the lists beside a stage, from members to what they work on: down the left margin, clear of all texts.
class WorkLines final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "WorkLines";
  static void Describe(engine::Members<WorkLines>& members);

  struct Line {
    engine::Ref<engine::Rectangle> member, item;
  };

  WorkLines() : Graphic(false) {}

  // None: it hides.
  void Show(std::vector<Line> lines);
  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  std::vector<Line> lines_;
};

}  // namespace corvantis
