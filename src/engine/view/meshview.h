// Triangles, in the object's own space.
#pragma once
#include <memory>

#include "engine/graphics/shadervalues.h"
#include "engine/view/view.h"

namespace engine {

class MeshView final : public View {
 public:
  static constexpr const char* typeName = "MeshView";
  static void Describe(Members<MeshView>& members);

  std::shared_ptr<Mesh> mesh;          // copies share both
  std::shared_ptr<Material> material;  // none: plain
  ShaderValues values;                 // this object's own

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
