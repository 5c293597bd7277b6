// Boxes, rings and whatever else a canvas could show, in the object's x and y: markers, plates, bars.
#pragma once
#include <memory>

#include "engine/view/view.h"

namespace engine {

class DrawingView final : public View {
 public:
  static constexpr const char* typeName = "DrawingView";
  static void Describe(Members<DrawingView>& members);

  std::shared_ptr<DrawList> drawing;  // copies share it
  float pixelsPerUnit = 100;          // of the drawing

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
