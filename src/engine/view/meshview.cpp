#include "engine/view/meshview.h"

#include "engine/base/type.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"

namespace engine {

void MeshView::Describe(Members<MeshView>& m) {
  m.Base<View>()("mesh", &MeshView::mesh)("material", &MeshView::material)("values", &MeshView::values);
}
REGISTER_TYPE(MeshView);

void MeshView::Show(RenderQueue& queue, const Camera&) const {
  if (mesh) queue.Add(Place(), mesh, material, color, &values);
}

}  // namespace engine
