/*
 * Draws the triangles of a CanvasGeometry with OpenGL. Upload copies its vertices, indices and
 * records to the card, and Draw then makes one call for each run that isn't empty, with the
 * program LookOf picks. Upload has to come first, but one upload serves several calls of Draw with
 * different ranges of runs. The shaders work out each shape's edge from its records, so that a box
 * or ring needs no finer triangles to look round.
 */
#include "engine/graphics/gl/canvaspainter.h"

#include "engine/graphics/gl/surface.h"

namespace engine {
namespace {

// Shape 0 is a textured triangle and 1 a plain one; from 2 on, shape - 2 is the first of a form's
// records, read in the order AddRecords writes them. A place from the centre becomes a texture
// coordinate: with a half width of 50, a place of 25 gives 25 / 100 + 0.5 = 0.75 of the part. The
// colour is multiplied by its alpha here, so that coverage later scales all four channels alike.
constexpr const char* VERTEX = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 color;
layout(location = 3) in uint shape;
uniform mat4 engineMatrix;
uniform samplerBuffer engineRecords;
out vec2 at;
out vec2 uv;
out vec4 fill;
flat out vec4 head, values, border;
flat out int points;

void main() {
  gl_Position = engineMatrix * vec4(position, 1.0);
  at = uv = place;
  fill = vec4(color.rgb * color.a, color.a);
  // Kind -1: plain triangles.
  head = vec4(0.0, 0.0, -1.0, shape == 0u ? 1.0 : 0.0);
  values = border = vec4(0.0);
  points = 0;
  if (shape >= 2u) {
    int record = int(shape) - 2;
    head = texelFetch(engineRecords, record);
    values = texelFetch(engineRecords, record + 1);
    border = texelFetch(engineRecords, record + 2);
    border.rgb *= border.a;
    vec4 part = texelFetch(engineRecords, record + 3);
    uv = part.xy + (place / max(2.0 * head.xy, vec2(1e-6)) + 0.5) * part.zw;
    points = record + 4;
  }
}
)";

// Has no #version line, since Look puts that and its options in front. ToBox and ToPolygon give
// the distance to the edge, negative inside: with a half size of (50, 20) and a radius of 10, the
// place (60, 0) gives the corner (20, -10) and lies 20 - 10 = 10 outside. A pixel centred on a
// sharp edge counts as half covered. OfRing combines two half planes, by min up to 180 degrees,
// where both must hold, and by max beyond, where one suffices.
constexpr const char* FRAGMENT = R"(
in vec2 at;
in vec2 uv;
in vec4 fill;
flat in vec4 head, values, border;
flat in int points;
uniform sampler2D image;
uniform samplerBuffer engineRecords;
out vec4 result;

float ToBox() {
  vec2 corner = abs(at) - head.xy + values.x;
  return min(max(corner.x, corner.y), 0.0) + length(max(corner, 0.0)) - values.x;
}

#ifdef CURVED
// The points run anticlockwise.
float ToPolygon() {
  int count = int(values.w);
  vec4 pair = texelFetch(engineRecords, points + (count - 1) / 2);
  vec2 from = (count - 1) % 2 == 0 ? pair.xy : pair.zw;
  float nearest = 1e9, outside = -1e9;
  for (int i = 0; i < count; ++i) {
    if (i % 2 == 0) pair = texelFetch(engineRecords, points + i / 2);
    vec2 to = i % 2 == 0 ? pair.xy : pair.zw;
    vec2 edge = to - from, way = at - from;
    vec2 off = way - edge * clamp(dot(way, edge) / max(dot(edge, edge), 1e-9), 0.0, 1.0);
    nearest = min(nearest, dot(off, off));
    outside = max(outside, way.x * edge.y - way.y * edge.x);
    from = to;
  }
  return (outside > 0.0 ? sqrt(nearest) : -sqrt(nearest)) - values.x;
}

// How much of a pixel of this size the part of the ring covers.
float OfRing(float pixel) {
  float width = values.x, radius = head.x - width / 2.0;
  float across = clamp(0.5 - (abs(length(at) - radius) - width / 2.0) / pixel, 0.0, 1.0);
  if (values.z - values.y >= 360.0) return across;
  vec2 turns = radians(values.yz);
  vec2 start = vec2(sin(turns.x), cos(turns.x)), end = vec2(sin(turns.y), cos(turns.y));
  float afterStart = at.x * start.y - at.y * start.x, beforeEnd = at.y * end.x - at.x * end.y;
  float along = values.z - values.y > 180.0 ? max(afterStart, beforeEnd) : min(afterStart, beforeEnd);
  float part = across * clamp(0.5 + along / pixel, 0.0, 1.0);
  if (width >= head.x) return part;
  float toEnd = min(distance(at, start * radius), distance(at, end * radius));
  return max(part, clamp(0.5 - (toEnd - width / 2.0) / pixel, 0.0, 1.0));
}
#endif

void main() {
#ifdef PICTURED
  vec4 texel = texture(image, uv);
  vec4 inner = head.w > 0.0 ? fill * texel : fill;
#else
  vec4 inner = fill;
#endif
  float pixel = max(length(vec2(length(dFdx(at)), length(dFdy(at)))) * 0.70710678, 1e-6);
  if (head.z < 0.0) {
    result = inner;
    return;
  }
#ifdef CURVED
  if (head.z == 1.0) {
    result = inner * OfRing(pixel);
    return;
  }
  float away = ToPolygon();
#else
  float away = ToBox();
#endif
  float soft = values.z;
  float shown = soft > 0.0 ? 1.0 - smoothstep(-soft, soft, away) : clamp(0.5 - away / pixel, 0.0, 1.0);
  if (values.y > 0.0) {
    float within = clamp(0.5 - (away + values.y) / pixel, 0.0, 1.0);
    inner = mix(border + inner * (1.0 - border.a), inner, within);
  }
  result = inner * shown;
}
)";

// Replaces the whole store, so the driver needn't wait for calls that still read the old one.
template <typename T>
void Stream(GLenum target, const CardObject& buffer, const std::vector<T>& data) {
  glBindBuffer(target, buffer.Name());
  glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof(T)), data.data(), GL_STREAM_DRAW);
}

}  // namespace

CanvasPainter::Look::Look(const std::string& options)
    : program("canvas", VERTEX, "#version 330 core\n" + options + FRAGMENT), matrix(program.Locate("engineMatrix")) {
  // glUniform1i sets the program in use. The samplers need units of their own, because GL refuses
  // to draw when two of different types share one.
  program.Use();
  glUniform1i(program.Locate("image"), IMAGE_UNIT);
  glUniform1i(program.Locate("engineRecords"), OBJECTS_UNIT);
}

CanvasPainter::CanvasPainter(CardObjects& objects, TextureStore& textures)
    : textures_(textures),
      array_(objects.Create(CardKind::VERTEX_ARRAY)),
      vertices_(objects.Create(CardKind::BUFFER)),
      indices_(objects.Create(CardKind::BUFFER)),
      records_(objects.Create(CardKind::BUFFER)),
      recordTexture_(objects.Create(CardKind::TEXTURE)) {
  using Vertex = CanvasGeometry::Vertex;
  glBindVertexArray(array_.Name());
  // The vertex array remembers this binding, and each attribute below remembers the buffer bound
  // to GL_ARRAY_BUFFER when it is set.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.Name());
  glBindBuffer(GL_ARRAY_BUFFER, vertices_.Name());
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, at)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
  glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, sizeof(Vertex), at(offsetof(Vertex, shape)));
}

const CanvasPainter::Look& CanvasPainter::LookOf(const CanvasGeometry::Run& run) const {
  if (run.kind == CanvasGeometry::RunKind::CURVED) return curved_;
  return run.texture ? pictured_ : plain_;
}

void CanvasPainter::Upload(const CanvasGeometry& geometry) {
  // Comes first, because binding the index buffer changes whichever vertex array is bound.
  glBindVertexArray(array_.Name());
  Stream(GL_ARRAY_BUFFER, vertices_, geometry.Vertices());
  Stream(GL_ELEMENT_ARRAY_BUFFER, indices_, geometry.Indices());
  Stream(GL_TEXTURE_BUFFER, records_, geometry.Records());
}

void CanvasPainter::Draw(const CanvasGeometry& geometry, size_t firstRun, size_t endRun, const Matrix4& matrix,
                         Renderer::Statistics& statistics) {
  // A uniform belongs to its program, so all three get the matrix before the runs switch between
  // them.
  for (const Look* look : {&pictured_, &plain_, &curved_}) {
    look->program.Use();
    glUniformMatrix4fv(look->matrix, 1, GL_FALSE, matrix.m);
  }
  glBindVertexArray(array_.Name());
  glActiveTexture(GL_TEXTURE0 + OBJECTS_UNIT);
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture_.Name());
  // RGBA32F makes one texel of each Vector4, which is how the vertex shader counts records.
  glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, records_.Name());
  glActiveTexture(GL_TEXTURE0 + IMAGE_UNIT);
  // Order alone decides what covers what. Neither this nor the blending is put back afterwards.
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  // Colours arrive multiplied by alpha and coverage, so the source counts in full: half covered
  // white adds 0.5 to half of what lies beneath.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (size_t i = firstRun; i < endRun; ++i) {
    const CanvasGeometry::Run& run = geometry.Runs()[i];
    // Happens when the clip cut away all that the run had.
    if (run.indexCount == 0) continue;
    LookOf(run).program.Use();
    textures_.Bind(run.texture.get());
    // The start is given in bytes: a first index of 6 begins at 24.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(run.firstIndex * sizeof(uint32_t)));
    ++statistics.calls;
    statistics.triangles += static_cast<int>(run.indexCount / 3);
  }
}

}  // namespace engine
