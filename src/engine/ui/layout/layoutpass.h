// Gives elements the places and sizes that layout groups and their content decide: widths first, then heights.
// Only elements below which something changed are visited.
#pragma once
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Rectangle;

class LayoutPass {
 public:
  // The topmost element that a change concerns; laid out by the next Run.
  static void Add(Rectangle& top);
  // Until nothing is left, also of what RectChanged brings up.
  static void Run();
  // This one alone; inactive ones too.
  static void LayOut(Rectangle& top);
  // Tells its components: at once, or after the pass that runs.
  static void TellResized(Rectangle& rectangle);

 private:
  static void LayOut(Rectangle& top, Axis axis);
  static void Arrange(Rectangle& rectangle, Axis axis);
  static void TellAll();
};

}  // namespace engine
