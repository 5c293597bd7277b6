// Turns draw lists into one stream of triangles. Only another texture starts another call, and so do shapes that gain
// by a program of their own. Clips, transforms and whole pixels are settled here.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/math.h"
#include "engine/graphics/drawlist.h"

namespace engine {

class CanvasGeometry {
 public:
  // What `shape` says when it isn't the number of a record.
  static constexpr uint32_t TEXTURED = 0, PLAIN = 1, FIRST_RECORD = 2;
  struct Vertex {
    Vector3 position;
    Vector2 at;  // triangles: texture coordinates; shapes: place from their centre
    uint32_t color;
    uint32_t shape;
  };
  enum class RunKind { MIXED, PLAIN, CURVED };  // all else | large boxes without a texture | rings and polygons
  struct Run {
    std::shared_ptr<Texture> texture;
    RunKind kind;
    uint32_t firstIndex, indexCount;
  };

  // Lies flat on the screen; positions come out in screen pixels.
  void AddFlat(const DrawList& list, float scale);
  // Stands in the world. `pixels`: how many a canvas pixel covers there, roughly.
  void AddPlaced(const DrawList& list, const Matrix4& transform, float pixels, const Color& tint);
  // What is added next starts a run of its own, so that something else can be drawn in between.
  void Break() { breaks_ = true; }
  void Clear();

  const std::vector<Vertex>& Vertices() const { return vertices_; }
  const std::vector<uint32_t>& Indices() const { return indices_; }
  // Four for each shape (half its size, kind, textured | its values, points | border colour | texture part), then
  // the points of a polygon, two in each.
  const std::vector<Vector4>& Records() const { return records_; }
  const std::vector<Run>& Runs() const { return runs_; }

 private:
  struct Corner {
    Vector2 position, at;
    Color color;
  };
  struct Form;
  struct Target {
    float scale = 1;   // of the canvas
    float pixels = 1;  // for each unit after scaling
    bool flat = true;
    Matrix4 place = {};
    Color tint = WHITE;
    Rect clip = {};  // of the batch at hand
    Matrix4 transform = {};
  };

  void Add(const DrawList& list, Target target);
  void AddBatch(const DrawList& list, const DrawList::Batch& batch, const Target& target);
  void AddTriangles(const DrawList& list, const DrawList::Batch& batch, const Target& target);
  void AddBox(const DrawList::KeptBox& box, const std::shared_ptr<Texture>& texture, const Target& target);
  void AddRing(const DrawList::KeptRing& ring, const Target& target);
  void AddPolygon(const DrawList& list, const DrawList::KeptPolygon& polygon, const Target& target);
  void AddLine(const DrawList::KeptLine& line, const Target& target);
  void AddForm(const Form& form, const Matrix4& transform, const Target& target);
  void AddRecords(const Form& form, const Color& tint);
  void AddCorners(std::vector<Corner>& corners, uint32_t shape, const Target& target);
  void AddPoints(const Form& form);
  void StartRun(const std::shared_ptr<Texture>& texture, RunKind kind = RunKind::MIXED);
  void EndRun() { runs_.back().indexCount = static_cast<uint32_t>(indices_.size()) - runs_.back().firstIndex; }

  std::vector<Vertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<Vector4> records_;
  std::vector<Run> runs_;
  bool breaks_ = false;
  std::vector<Corner> corners_;  // kept for their memory
};

}  // namespace engine
