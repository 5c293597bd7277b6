// Draws what a camera sees of a render queue, in order, with as few changes of state as the order allows.
#pragma once
#include <memory>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/gl/canvaspainter.h"
#include "engine/graphics/gl/framerecord.h"
#include "engine/graphics/gl/linepainter.h"
#include "engine/graphics/gl/surface.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderqueue.h"

namespace engine {

class WorldPainter {
  using Item = RenderQueue::Item;
  // Neighbours that one call draws: equal meshes, or lists, or a line mesh.
  struct Call {
    Item item;  // the first
    std::shared_ptr<const SurfaceProgram> program = nullptr;
    int firstTexel = 0, instances = 1;
    size_t firstRun = 0, endRun = 0;
    LineStyle style = {};
  };

 public:
  // What one camera sees. It needs nothing more of the queue.
  struct Sight {
    Camera camera = {};
    ShaderValues globals = {};
    Matrix4 matrix = {};
    std::vector<Call> calls = {};
    std::vector<Vector4> objects = {};
    CanvasGeometry geometry = {};
    bool writesDepth = false;
  };

  WorldPainter(CardObjects& objects, TextureStore& textures, CanvasPainter& canvas);

  Sight Prepare(const RenderQueue& queue, const Camera& camera, const ShaderValues& globals);
  void Record(const Sight& sight, FrameRecord& record) const;
  void Draw(const Sight& sight, Renderer::Statistics& statistics);

 private:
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

  const Material& MaterialOf(const Item& item) const {
    return item.material ? *item.material : item.sprite ? plain_ : flat_;
  }
  void Collect(const RenderQueue& queue, const Camera& camera, const Matrix4& matrix);
  void AddObject(const RenderQueue& queue, const Item& item, Sight& sight);
  void RecordMaterial(const Call& call, const ShaderValues& globals, FrameRecord& record) const;
  void DrawObjects(const Call& call, const Sight& sight, Renderer::Statistics& statistics);
  void UseMaterial(const Call& call, const ShaderValues& globals);

  TextureStore& textures_;
  CanvasPainter& canvas_;
  MeshStore meshes_;
  LinePainter lines_;
  SurfacePrograms programs_;
  Material plain_, flat_{.shader = "flat"};
  Mesh quad_;
  CardObject objectBuffer_, objectTexture_;

  std::vector<Entry> entries_;
};

}  // namespace engine
