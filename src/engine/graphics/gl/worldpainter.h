// Draws what a camera sees of a render queue, in order, with as few changes of state as the order allows.
#pragma once
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/gl/canvaspainter.h"
#include "engine/graphics/gl/linepainter.h"
#include "engine/graphics/gl/surface.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderqueue.h"

namespace engine {

class WorldPainter {
 public:
  WorldPainter(CardObjects& objects, TextureStore& textures, CanvasPainter& canvas);

  void Draw(const RenderQueue& queue, const Camera& camera, const ShaderValues& globals,
            Renderer::Statistics& statistics);

 private:
  using Item = RenderQueue::Item;
  struct Entry {
    int64_t layerAndOrder;
    int32_t materialOrder;
    bool isBlended;
    float nearness;               // of blended things
    const void *material, *mesh;  // of opaque ones
    uint32_t group;
    int32_t inner;
    uint32_t index;

    bool operator<(const Entry& other) const;
  };
  // Neighbours that one call draws: equal meshes, or lists, or a line mesh.
  struct Call {
    const Item* item;
    const SurfaceProgram* program = nullptr;
    int firstTexel = 0, instances = 1;
    size_t firstRun = 0, endRun = 0;
  };

  const Material& MaterialOf(const Item& item) const { return item.material ? *item.material : plain_; }
  void Collect(const RenderQueue& queue, const Camera& camera);
  void Prepare(const RenderQueue& queue, const Camera& camera);
  void AddObject(const RenderQueue& queue, const Item& item, const Camera& camera);
  void DrawObjects(const Call& call, const ShaderValues& globals, Renderer::Statistics& statistics);
  void UseMaterial(const Call& call, const ShaderValues& globals);

  TextureStore& textures_;
  CanvasPainter& canvas_;
  MeshStore meshes_;
  LinePainter lines_;
  SurfacePrograms programs_;
  Material plain_;
  Mesh quad_;
  CardObject objectBuffer_, objectTexture_;

  std::vector<Entry> entries_;
  std::vector<Call> calls_;
  std::vector<Vector4> objects_;
  CanvasGeometry geometry_;
  Matrix4 matrix_;
};

}  // namespace engine
