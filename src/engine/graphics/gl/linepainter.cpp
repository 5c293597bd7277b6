/*
 * Draws a line mesh as one rectangle for each pair of neighbouring points, without vertex
 * attributes: the vertex shader works out segment and corner from gl_VertexID and fetches the
 * points from a buffer texture. It passes the ends, widths and cutting directions on unchanged
 * across the rectangle, and the fragment shader computes from them how much of each pixel is
 * covered. Draw sets the uniforms, lets the MeshStore bind the points and BindCorners the indices,
 * then draws the casing, if there is one, and the line over it.
 */
#include "engine/graphics/gl/linepainter.h"

#include "engine/graphics/gl/surface.h"

namespace engine {
namespace {

// Vertices 4n to 4n + 3 belong to the segment from point n to n + 1. They all decide alike, so a
// segment with a negative pixel width, outside enginePart or wholly nearer than NEAR shrinks to
// one point outside the clip volume. An end nearer than NEAR is first moved along the segment,
// because Screen divides by w. Cut, for an opaque line of half width 5 at a right angle: needed is
// 5 * 1 / (1 + 0) = 5, so both segments must be longer than 5 pixels. A loop of 11 units with
// period 4 is stretched by 3 * 4 / 11, which gives three whole periods.
constexpr const char* LINE_VERTEX = R"(#version 330 core
uniform usamplerBuffer enginePoints;  // two texels each: position, along | units, pixels, colour, loop
uniform mat4 engineMatrix;
uniform vec4 engineView;     // the camera's part of the target, in pixels
uniform vec4 engineColor;
uniform vec4 engineWidths;   // widen, casing, softness, whether ends are round
uniform vec4 engineScales;   // pixels of a unit at distance 1, of the transform, of given pixels
uniform vec4 engineDashes;
uniform vec2 enginePart;     // of each line, in units from its start
flat out vec4 ends;          // both, in pixels
flat out vec4 cuts;          // across the corners; zero: not cut
flat out vec4 sizes;         // half the width and the way along the line at each end
flat out vec2 flatEnds;
flat out float stretch;       // of dashes, so that whole ones close a loop
flat out vec4 color;

const ivec2 CORNERS[4] = ivec2[](ivec2(0, -1), ivec2(1, -1), ivec2(0, 1), ivec2(1, 1));
const float NEAR = 1e-3;

vec4 Clip(int point) { return engineMatrix * vec4(uintBitsToFloat(texelFetch(enginePoints, 2 * point).xyz), 1.0); }
vec2 Screen(vec4 at) { return engineView.xy + (at.xy / at.w * 0.5 + 0.5) * engineView.zw; }
float Half(uvec4 style, float depth) {
  float units = uintBitsToFloat(style.x) * engineScales.x * engineScales.y / depth;
  return 0.5 * (max(units, uintBitsToFloat(style.y) * engineScales.z) + engineWidths.x);
}

// Where two segments meet, each pixel belongs to the nearer one, so nothing is painted twice. Segments much shorter
// than the line is wide would leave gaps; painted twice, they look right unless the line is transparent.
vec2 Cut(vec2 before, vec2 after, float width) {
  float a = length(before), b = length(after);
  if (a < 1e-3 || b < 1e-3) return vec2(0.0);
  before /= a;
  after /= b;
  float turn = dot(before, after);
  if (turn < -0.95) return vec2(0.0);
  float needed = width * abs(before.x * after.y - before.y * after.x) / (1.0 + turn);
  bool fits = needed < min(a, b) || width < 1.5 || engineColor.a < 1.0;
  return fits ? normalize(before + after) : vec2(0.0);
}

void main() {
  int segment = gl_VertexID / 4;
  ivec2 corner = CORNERS[gl_VertexID % 4];
  uvec4 styleA = texelFetch(enginePoints, 2 * segment + 1), styleB = texelFetch(enginePoints, 2 * segment + 3);
  float alongA = uintBitsToFloat(texelFetch(enginePoints, 2 * segment).w);
  float alongB = uintBitsToFloat(texelFetch(enginePoints, 2 * segment + 2).w);
  vec4 a = Clip(segment), b = Clip(segment + 1);
  gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
  bool isGap = uintBitsToFloat(styleA.y) < 0.0 || uintBitsToFloat(styleB.y) < 0.0;
  if (isGap || alongB <= enginePart.x || alongA >= enginePart.y || max(a.w, b.w) < NEAR) return;

  vec4 start = a, end = b;
  float from = max((enginePart.x - alongA) / (alongB - alongA), 0.0);
  float to = min((enginePart.y - alongA) / (alongB - alongA), 1.0);
  if (a.w < NEAR) from = max(from, (NEAR - a.w) / (b.w - a.w));
  if (b.w < NEAR) to = min(to, (NEAR - a.w) / (b.w - a.w));
  if (from > 0.0) start = mix(a, b, from);
  if (to < 1.0) end = mix(a, b, to);
  vec2 s = Screen(start), e = Screen(end);
  float halfStart = Half(styleA, start.w), halfEnd = Half(styleB, end.w);

  vec4 before = Clip(segment - 1), after = Clip(segment + 2);
  vec2 toStart = from > 0.0 || before.w < NEAR ? vec2(0.0) : s - Screen(before);
  vec2 fromEnd = to < 1.0 || after.w < NEAR ? vec2(0.0) : Screen(after) - e;
  cuts = vec4(Cut(toStart, e - s, halfStart), Cut(e - s, fromEnd, halfEnd));
  bool isRound = engineWidths.w > 0.0;
  flatEnds = vec2(isRound || length(toStart) >= 1e-3 ? 0.0 : 1.0, isRound || length(fromEnd) >= 1e-3 ? 0.0 : 1.0);
  ends = vec4(s, e);
  sizes = vec4(halfStart, halfEnd, mix(alongA, alongB, from), mix(alongA, alongB, to));
  float loop = uintBitsToFloat(styleA.w);
  stretch = loop > 0.0 && engineDashes.w > 0.0 ? max(round(loop / engineDashes.y), 1.0) * engineDashes.y / loop : 1.0;
  uint tint = styleA.z;
  color = engineColor * vec4(tint & 255u, tint >> 8u & 255u, tint >> 16u & 255u, tint >> 24u) / 255.0;

  float reach = max(halfStart, halfEnd) + engineWidths.y + engineWidths.z + 1.0;
  vec2 way = length(e - s) > 1e-4 ? normalize(e - s) : vec2(1.0, 0.0);
  vec4 at = corner.x == 0 ? start : end;
  vec2 pixel = (corner.x == 0 ? s - way * reach : e + way * reach) + vec2(-way.y, way.x) * reach * float(corner.y);
  gl_Position = vec4(((pixel - engineView.xy) / engineView.zw * 2.0 - 1.0) * at.w, at.z, at.w);
}
)";

// The distance is taken to the nearest point of the segment, which makes ends round unless
// flatEnds trims them. Covered, for half width 0.25 at distance 0: min(0.5, 0.25) - max(-0.5,
// -0.25) = 0.5, so a line half a pixel wide gets half its colour. One segment's end cut and the
// next one's start cut use the same direction with opposite comparisons; change them together.
// Dashes are measured from the middle of the nearest one: with dash 3 and period 4, place 3.5 is 2
// away, beyond 1.5, and so in the gap.
constexpr const char* LINE_FRAGMENT = R"(#version 330 core
flat in vec4 ends, cuts, sizes;
flat in vec2 flatEnds;
flat in float stretch;
flat in vec4 color;
uniform vec4 engineCasingColor;
uniform vec4 engineWidths;
uniform vec4 engineDashes;   // dash, period, offset in units; whether dashed
uniform vec2 engineTexture;  // whether there is one, its length over its height
uniform bool engineIsCasing;
uniform sampler2D image;
out vec4 result;

// Beside the corner itself, where the middles of many pixels lie, so that rounding never gives one to both or none.
const float CUT = 0.002;

// The part of a pixel that a line of this half width covers; also right for lines thinner than a pixel.
float Covered(float away, float width) {
  if (engineWidths.z > 0.0) return 1.0 - smoothstep(max(width - engineWidths.z, 0.0), width + engineWidths.z, away);
  return clamp(min(away + 0.5, width) - max(away - 0.5, -width), 0.0, 1.0);
}

void main() {
  vec2 fromStart = gl_FragCoord.xy - ends.xy, fromEnd = gl_FragCoord.xy - ends.zw, line = ends.zw - ends.xy;
  if (cuts.xy != vec2(0.0) && dot(fromStart, cuts.xy) < CUT) discard;
  if (cuts.zw != vec2(0.0) && dot(fromEnd, cuts.zw) >= CUT) discard;
  float size = length(line);
  vec2 way = size > 1e-4 ? line / size : vec2(1.0, 0.0);
  float along = dot(fromStart, way), part = clamp(along / max(size, 1e-4), 0.0, 1.0);
  float away = length(fromStart - part * line), width = mix(sizes.x, sizes.y, part);
  float shown = Covered(away, engineIsCasing ? width + engineWidths.y : width);
  if (flatEnds.x > 0.0) shown *= clamp(along + 0.5, 0.0, 1.0);
  if (flatEnds.y > 0.0) shown *= clamp(size - along + 0.5, 0.0, 1.0);

  float units = mix(sizes.z, sizes.w, part);
  float pixels = size / max(sizes.w - sizes.z, 1e-9);
  if (engineDashes.w > 0.0) {
    float place = mod(units * stretch + engineDashes.z, engineDashes.y) - engineDashes.x * 0.5;
    float off = min(abs(place), engineDashes.y - abs(place));
    shown *= clamp((engineDashes.x * 0.5 - off) * pixels + 0.5, 0.0, 1.0);
  }
  vec4 paint = engineIsCasing ? engineCasingColor : color;
  paint.rgb *= paint.a;
  if (engineTexture.x > 0.0 && !engineIsCasing) {
    float side = way.x * fromStart.y - way.y * fromStart.x;
    float turns = (units + engineDashes.z) * pixels / max(2.0 * width * engineTexture.y, 1e-4);
    paint *= textureLod(image, vec2(turns, 0.5 + side / (2.0 * width)), 0.0);
  }
  result = paint * shown;
}
)";

}  // namespace

LinePainter::LinePainter(CardObjects& objects, TextureStore& textures, MeshStore& meshes)
    : textures_(textures),
      meshes_(meshes),
      program_("lines", LINE_VERTEX, LINE_FRAGMENT),
      array_(objects.Create(CardKind::VERTEX_ARRAY)),
      indices_(objects.Create(CardKind::BUFFER)) {
  auto locate = [&](const char* name) { return program_.Locate(name); };
  // The order must be that of the fields of at_. They are all GLint, so the compiler can't notice
  // two that are swapped.
  at_ = {locate("engineMatrix"),  locate("engineView"),    locate("engineColor"), locate("engineCasingColor"),
         locate("engineWidths"),  locate("engineDashes"),  locate("enginePart"),  locate("engineScales"),
         locate("engineTexture"), locate("engineIsCasing")};
  // glUniform1i writes to the program in use. The two samplers have different types and must not
  // share a unit, or draw calls fail; since the units stay the same, setting them once is enough.
  program_.Use();
  glUniform1i(locate("image"), IMAGE_UNIT);
  glUniform1i(locate("enginePoints"), POINTS_UNIT);
}

// Two triangles for each segment; all meshes share them.
void LinePainter::BindCorners(size_t count) {
  // Comes before the early return because Draw needs the array bound in either case, and before
  // the index buffer because the array remembers which one is bound to it.
  glBindVertexArray(array_.Name());
  if (count <= indexCount_) return;
  // At least doubles, so that a slowly growing mesh doesn't refill the buffer at every step: after
  // 12 indices, a call for 18 makes 24. Counts stay multiples of six.
  indexCount_ = std::max(count, 2 * indexCount_);
  std::vector<uint32_t> indices;
  indices.reserve(indexCount_ + 6);
  // Segment 1 gets 4, 5, 6, 6, 5, 7. The shader undoes this with / 4 and % 4, so both must agree
  // on four vertices a segment. A shorter mesh just uses the beginning of the buffer.
  for (uint32_t first = 0; indices.size() < indexCount_; first += 4)
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3}) indices.push_back(first + corner);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.Name());
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)), indices.data(),
               GL_STATIC_DRAW);
}

void LinePainter::Draw(LineMesh& lines, const LineStyle& style, const Matrix4& transform, const Camera& camera,
                       float pixelsPerUnit, Renderer::Statistics& statistics) {
  const Rect view = camera.PixelRect();
  const float density = camera.density;
  // Measured along one axis, so widths and dashes fit only transforms that scale evenly.
  const float scale = transform.TransformDirection(RIGHT).Length();
  program_.Use();
  glUniformMatrix4fv(at_.matrix, 1, GL_FALSE, (camera.ViewProjection() * transform).m);
  glUniform4f(at_.view, view.x, view.y, view.width, view.height);
  glUniform4f(at_.color, style.color.r, style.color.g, style.color.b, style.color.a);
  glUniform4f(at_.casingColor, style.casingColor.r, style.casingColor.g, style.casingColor.b, style.casingColor.a);
  // The shader adds the first value to the whole width but casing and softness to half of it: a
  // widen of 2 pixels gives one on each side, a casing of 2 gives two.
  glUniform4f(at_.widths, style.widen * density, style.casing * density, style.softness * density, style.roundEnds);
  glUniform2f(at_.part, style.from, style.to);
  // The shader divides the first value by the depth of each end, so a line gets thinner with
  // distance.
  glUniform4f(at_.scales, camera.PixelsPerUnit(1), scale, density, 0);

  // The period changes in steps of two, so that dashes stay put while the camera zooms.
  const float dashes = style.dash + style.gap;
  // With dash 3, gap 1, density 1 and 0.3 pixels a unit, the period is 4 / 0.3 = 13.3 units,
  // steady becomes 16 and the dash 16 * 3 / 4 = 12. The lower limit style.period applies before
  // rounding, so steady can end up somewhat below it.
  const float period = std::max(dashes * density / std::max(pixelsPerUnit * scale, 1e-9f), style.period);
  const float steady = std::exp2(Round(std::log2(period)));
  const bool isDashed = dashes > 0 && style.gap > 0;
  // The offset is passed even without dashes, since it also shifts the texture along the line.
  glUniform4f(at_.dashes, isDashed ? steady * style.dash / dashes : 0, steady, style.dashOffset, isDashed);
  glActiveTexture(GL_TEXTURE0 + IMAGE_UNIT);
  textures_.Bind(style.texture.get());
  glUniform2f(at_.texture, style.texture != nullptr,
              style.texture ? static_cast<float>(style.texture->Width()) / style.texture->Height() : 1);
  // MeshStore::Bind uses whichever unit is active, so this must come right before it.
  glActiveTexture(GL_TEXTURE0 + POINTS_UNIT);
  meshes_.Bind(lines);

  glEnable(GL_BLEND);
  // Five points make four segments, 24 indices and 8 triangles. Segments that the shader drops,
  // such as gaps, are counted too.
  const auto count = static_cast<GLsizei>(lines.Points().size() - 1) * 6;
  BindCorners(static_cast<size_t>(count));
  auto draw = [&](bool isCasing) {
    glUniform1i(at_.isCasing, isCasing);
    // The shader's colours are already multiplied by alpha, hence GL_ONE for the source. The
    // casing covers what is below even when the line itself adds to it.
    glBlendFunc(GL_ONE, style.adds && !isCasing ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, nullptr);
    ++statistics.calls;
    statistics.triangles += count / 3;
  };
  // A pass of its own for the whole mesh: drawn segment by segment, the casing of one would cover
  // the line of its neighbour.
  if (style.casing > 0) draw(true);
  draw(false);
}

}  // namespace engine
