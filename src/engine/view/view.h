// What an object shows in the world, while it is enabled. What is disabled costs nothing.
// Views are drawn by sorting layer, then by order, then from far to near; those below a SortingGroup stay together.
#pragma once
#include <cstdint>
#include <list>

#include "engine/base/math.h"
#include "engine/graphics/renderqueue.h"
#include "engine/scene/component.h"

namespace engine {

struct Camera;
class SortingGroup;

class View : public Component {
 public:
  static constexpr const char* typeName = "View";
  static void Describe(Members<View>& members);

  // Everything that is enabled now and on a layer that is shown. Texts are made sharp for the camera.
  static void ShowAll(RenderQueue& queue, const Camera& camera);
  // Switches a layer for all cameras and for their pointers.
  static void SetLayerShown(int layer, bool shown);
  static uint32_t ShownLayers();

  virtual void Show(RenderQueue& queue, const Camera& camera) const = 0;

  Color color = WHITE;  // times what is shown
  int16_t sortingLayer = 0;
  int32_t order = 0;

 protected:
  // Classes that override these call them.
  void Enabled() override;
  void Disabled() override;

  Placement Place() const;

 private:
  friend class SortingGroup;
  void ParentsChanged() override { FindGroup(); }
  void FindGroup();

  std::list<View*>::iterator listed_;
  SortingGroup* group_ = nullptr;
};

}  // namespace engine
