/*
 * Turns a render queue into sorted draw calls for one camera and issues them. Prepare() lets
 * Collect() cull and sort the items, then packs them into a Sight: calls, texels for objects, and
 * geometry for lists. Draw() uploads both blocks of data once and walks the calls, which find
 * their share by firstTexel or by a range of runs. Record() writes the same Sight into a
 * FrameRecord without drawing. Both read the Sight instead of the queue, so the queue is needed
 * only during Prepare().
 */
#include "engine/graphics/gl/worldpainter.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/graphics/drawlist.h"

namespace engine {
namespace {

// Lines are wider than their bounds; this much of the screen around it counts as seen.
constexpr float LINE_MARGIN = 0.1f;

// Six planes in the space the matrix starts from, taken from its rows. A point is inside a plane
// when the plane's x, y, z times the point, plus w, isn't negative.
class Frustum {
 public:
  explicit Frustum(const Matrix4& m, float margin = 0) {
    for (int axis = 0; axis < 3; ++axis)
      for (const int side : {-1, 1}) {
        Vector4& plane = planes_[axis * 2 + (side > 0)];
        // The margin moves only the four sides, not near and far: with 0.1, x may reach 1.1 times
        // w.
        const float limit = axis < 2 ? 1 + margin : 1;
        // From -w <= x follows w + x >= 0, and from x <= w follows w - x >= 0; side chooses
        // between the two.
        plane = {m.At(3, 0) * limit + side * m.At(axis, 0), m.At(3, 1) * limit + side * m.At(axis, 1),
                 m.At(3, 2) * limit + side * m.At(axis, 2), m.At(3, 3) * limit + side * m.At(axis, 3)};
      }
  }
  bool Sees(const Bounds& box) const {
    return std::ranges::all_of(planes_, [&](const Vector4& plane) {
      // Tests the corner that lies farthest to the inner side of the plane. If even that one is
      // outside, the whole box is. A box near a corner of the view can pass without being visible,
      // which costs a draw but loses nothing.
      return plane.x * (plane.x > 0 ? box.max.x : box.min.x) + plane.y * (plane.y > 0 ? box.max.y : box.min.y) +
                 plane.z * (plane.z > 0 ? box.max.z : box.min.z) + plane.w >=
             0;
    });
  }

 private:
  std::array<Vector4, 6> planes_;
};

Bounds BoundsOf(const RenderQueue::Item& item) {
  if (item.mesh) return item.mesh->GetBounds();
  if (item.lines) return item.lines->GetBounds();
  if (item.list) {
    const Rect& extent = item.list->Extent();
    return {Vector3(extent.Min()), Vector3(extent.Max())};
  }
  // What has neither mesh, lines nor list is drawn with quad_, a square of side 1 around the
  // origin.
  return {{-0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}};
}

// The material's own value goes before the global one; a name found in neither gives zeros.
Vector4 ValueOf(const Material& material, const ShaderValues& globals, ValueName name) {
  const Vector4* own = material.values.Find(name);
  const Vector4* value = own ? own : globals.Find(name);
  return value ? *value : Vector4{};
}

std::shared_ptr<Texture> TextureOf(const Material& material, ValueName name) {
  const auto found = std::ranges::find(material.textures, name.Text(), [](auto& entry) { return entry.first; });
  return found != material.textures.end() ? found->second : nullptr;
}

Vector3 PlaceOf(const Matrix4& transform) { return {transform.m[12], transform.m[13], transform.m[14]}; }

// Rows rather than columns, because the shader gets a coordinate from the dot product of one row
// and the point.
Vector4 Row(const Matrix4& m, int row) { return {m.At(row, 0), m.At(row, 1), m.At(row, 2), m.At(row, 3)}; }

void SetBlend(Blend blend) {
  if (blend == Blend::OPAQUE) {
    glDisable(GL_BLEND);
    return;
  }
  glEnable(GL_BLEND);
  switch (blend) {
    case Blend::ADD:
      // Colours arrive multiplied by alpha, so the source factor is ONE. The second pair of
      // factors keeps the target's alpha as it was.
      glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
      break;
    case Blend::MULTIPLY:
      // Gives target * (colour + 1 - alpha). White at alpha 0.5 arrives as 0.5, so the factor is
      // 0.5 + 0.5 = 1 and the target stays unchanged.
      glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
      break;
    default:
      glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
      break;
  }
}

}  // namespace

// lines_ is given meshes_, so meshes_ has to stay declared before it.
WorldPainter::WorldPainter(CardObjects& objects, TextureStore& textures, CanvasPainter& canvas)
    : textures_(textures),
      canvas_(canvas),
      meshes_(objects),
      lines_(objects, textures, meshes_),
      objectBuffer_(objects.Create(CardKind::BUFFER)),
      objectTexture_(objects.Create(CardKind::TEXTURE)) {
  quad_.positions = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
  quad_.uv = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  quad_.indices = {0, 1, 2, 0, 2, 3};
  quad_.Changed();
}

// The first difference decides. Within a layer and order, opaque things come before blended ones;
// blended ones go from far to near, while opaque ones gather by material and mesh so that
// AddObject() can join them. The index settles what is left, so equal things keep the order of the
// queue.
bool WorldPainter::Entry::operator<(const Entry& other) const {
  auto key = [](const Entry& e) {
    return std::tie(e.layerAndOrder, e.materialOrder, e.isBlended, e.nearness, e.material, e.mesh, e.group, e.inner,
                    e.index);
  };
  return key(*this) < key(other);
}

void WorldPainter::Collect(const RenderQueue& queue, const Camera& camera, const Matrix4& matrix) {
  const Frustum exact(matrix), wide(matrix, LINE_MARGIN);
  // Points against the view, so that what lies farther ahead gets a smaller nearness and is drawn
  // earlier. A sortAxis that isn't zero replaces this direction.
  const Vector3 view = camera.sortAxis == Vector3{} ? -(camera.rotation * FORWARD) : camera.sortAxis;
  entries_.clear();
  for (uint32_t i = 0; i < queue.Items().size(); ++i) {
    const Item& item = queue.Items()[i];
    const Placement& placement = item.placement;
    // Only the low five bits of the layer count: layer 33 tests the same bit as layer 1.
    if (!(camera.layers >> (placement.layer & 31) & 1)) continue;
    const Bounds bounds = BoundsOf(item);
    if (bounds.Empty() || !(item.lines ? wide : exact).Sees(bounds.Transformed(placement.transform))) continue;

    Entry& entry = entries_.emplace_back();
    const Material& material = MaterialOf(item);
    // Members of a group share one place and count as blended with material order 0. With equal
    // sorting layer and order they therefore differ first in group and then in inner, and nothing
    // else gets between them.
    const Vector3 place = placement.group ? placement.groupPosition : PlaceOf(placement.transform);
    // The layer outweighs the order: layer 1 with order -5 gives 4294967291, still above layer 0
    // with order 1000.
    entry.layerAndOrder = (int64_t{placement.sortingLayer} << 32) + placement.order;
    entry.materialOrder = placement.group ? 0 : material.order;
    entry.isBlended = placement.group || item.lines || item.list || material.blend != Blend::OPAQUE;
    // In steps, so that rounding doesn't swap things that lie equally far away.
    entry.nearness = entry.isBlended ? Round(Dot(view, place - camera.position) * 1024) : 0;
    // Left empty for blended things, since sorting by address would override group, inner and the
    // order of the queue among those equally near.
    entry.material = entry.isBlended ? nullptr : item.material.get();
    entry.mesh = entry.isBlended ? nullptr : item.mesh.get();
    entry.group = placement.group;
    entry.inner = placement.inner;
    entry.index = i;
  }
  std::sort(entries_.begin(), entries_.end());
}

// Appends the item's texels and either lengthens the last call or starts a new one. The number and
// order of texels must agree with the program's stride and with the shader code in surface.cpp.
void WorldPainter::AddObject(const RenderQueue& queue, const Item& item, Sight& sight) {
  auto& [camera, globals, matrix, calls, objects, geometry, writesDepth] = sight;
  const Material& material = MaterialOf(item);
  writesDepth |= material.depthWrite;
  // Calls for lines and lists have no program, so nothing joins across them and the order of
  // drawing is kept.
  const Call* last = calls.empty() || !calls.back().program ? nullptr : &calls.back();
  // Masked and unmasked items use different programs, so both must have a mask or both lack one.
  const bool sharesMaterial = last && &MaterialOf(last->item) == &material && !last->item.mask == !item.mask;
  // A copy of the pointer, because push_back below may move the calls that last points into.
  const std::shared_ptr<const SurfaceProgram> program =
      sharesMaterial ? last->program
                     : programs_.Get(camera.shader.empty() ? material.shader : camera.shader, item.mask != nullptr);
  // Transform, colour, part of the texture and own values may differ, as they are in the texels.
  // Three neighbouring sprites from one texture, with the same material and no masks, become one
  // call with 3 instances.
  const bool joins = sharesMaterial && last->item.mesh == item.mesh &&
                     last->item.sprite.texture == item.sprite.texture &&
                     (!item.mask || last->item.mask->sprite.texture == item.mask->sprite.texture);
  if (joins)
    ++calls.back().instances;
  else
    calls.push_back({.item = item, .program = program, .firstTexel = static_cast<int>(objects.size())});

  const Matrix4& transform = item.placement.transform;
  const Color color = item.color * material.color;
  const Rect& part = item.sprite.uv;
  // Added after the call was made, so firstTexel is the size before this object. With a stride of
  // 5 and a call starting at 20, its third instance lies at 30.
  objects.insert(objects.end(), {Row(transform, 0),
                                 Row(transform, 1),
                                 Row(transform, 2),
                                 {color.r, color.g, color.b, color.a},
                                 {part.x, part.y, part.width, part.height}});
  const auto values = queue.Values(item);
  // The item's own value goes first, then the material's, then zeros. A missing value still takes
  // its texel; otherwise all later objects of the call would be read from the wrong place.
  for (const ValueName name : program->objectValues) {
    const auto own = std::ranges::find(values, name, [](const RenderQueue::Value& value) { return value.first; });
    const Vector4* shared = own != values.end() ? &own->second : material.values.Find(name);
    objects.push_back(shared ? *shared : Vector4{});
  }
  if (item.mask) {
    // The shader has world positions, so the inverse takes them into the mask's square. The mask
    // is flat, so two rows are enough.
    const Matrix4 toMask = item.mask->transform.Inverse();
    const Rect& picture = item.mask->sprite.uv;
    objects.insert(objects.end(), {Row(toMask, 0),
                                   Row(toMask, 1),
                                   {picture.x, picture.y, picture.width, picture.height},
                                   {item.mask->cutOff, item.mask->inverted ? 1.0f : 0.0f}});
  }
}

WorldPainter::Sight WorldPainter::Prepare(const RenderQueue& queue, const Camera& camera, const ShaderValues& globals) {
  Sight sight{.camera = camera, .globals = globals, .matrix = camera.ViewProjection()};
  Collect(queue, camera, sight.matrix);
  for (const Entry& entry : entries_) {
    const Item& item = queue.Items()[entry.index];
    if (item.lines) {
      sight.calls.push_back({.item = item, .style = queue.Style(item)});
    } else if (item.list) {
      // Lists that follow each other share a call: when 3 runs exist and two lists add 2 in all,
      // firstRun is 3 and endRun 5, one past the last.
      const bool joins = !sight.calls.empty() && sight.calls.back().item.list;
      if (!joins) {
        sight.geometry.Break();
        sight.calls.push_back({.item = item, .firstRun = sight.geometry.Runs().size()});
      }
      const Matrix4& transform = item.placement.transform;
      // The length of a transformed unit step to the right is the list's scale. At 50 pixels per
      // world unit and scale 2, one unit of the list covers 100 pixels.
      const float scale = transform.TransformDirection(RIGHT).Length();
      sight.geometry.AddPlaced(*item.list, transform, camera.PixelsPerUnitAt(PlaceOf(transform)) * scale, item.color);
      sight.calls.back().endRun = sight.geometry.Runs().size();
    } else {
      AddObject(queue, item, sight);
    }
  }
  return sight;
}

// Adds what the picture depends on. Whatever Draw() or UseMaterial() comes to use has to be added
// here too, or two different frames could give the same record.
void WorldPainter::Record(const Sight& sight, FrameRecord& record) const {
  const auto& [camera, globals, matrix, calls, objects, geometry, writesDepth] = sight;
  // All fields are named, so a new field in Camera stops this from compiling until it has been
  // considered here. The same holds for the other structures taken apart in this way.
  const auto& [position, rotation, orthographic, fieldOfView, size, nearPlane, farPlane, viewport, screenSize, density,
               clear, background, layers, target, sortAxis, shader] = camera;
  record.Add(matrix, camera.PixelRect(), density, clear, background);
  record.Add(target);
  record.Add(objects);
  record.Add(geometry.Vertices());
  record.Add(geometry.Indices());
  record.Add(geometry.Records());
  for (const auto& [texture, kind, firstIndex, indexCount] : geometry.Runs()) {
    record.Add(texture);
    record.Add(kind, firstIndex, indexCount);
  }
  for (const Call& call : calls) {
    const auto& [item, program, firstTexel, instances, firstRun, endRun, style] = call;
    const auto& [placement, tint, mesh, lines, list, material, sprite, mask, ownStyle, firstValue, valueCount] = item;
    record.Add(firstTexel, instances, firstRun, endRun);
    if (lines) {
      const auto& [color, widen, casing, casingColor, dash, gap, period, dashOffset, softness, roundEnds, adds, from,
                   to, texture] = style;
      // The revision stands for the points of the mesh, which are not added themselves.
      record.Add(lines->Revision(), placement.transform, color, widen, casing, casingColor, dash, gap, period,
                 dashOffset, softness, roundEnds, adds, from, to);
      // Calls for lists need nothing more: their geometry was added above, and the range of runs
      // with the call.
      record.Add(texture);
    } else if (program) {
      record.Add(mesh ? mesh->Revision() : 0);
      RecordMaterial(call, globals, record);
    }
  }
}

void WorldPainter::RecordMaterial(const Call& call, const ShaderValues& globals, FrameRecord& record) const {
  const Material& material = MaterialOf(call.item);
  const auto& [shader, texture, color, values, textures, blend, order, depthTest, depthWrite, alphaCutOff] = material;
  record.Add(call.program.get(), call.program->revision, blend, depthTest, depthWrite, alphaCutOff);
  // Goes through the same values as UseMaterial() and finds them with the same functions, so the
  // record follows what is really set.
  for (const Program::Value& value : call.program->program.Values())
    if (value.type == GL_SAMPLER_2D)
      record.Add(TextureOf(material, value.name));
    else
      record.Add(ValueOf(material, globals, value.name));
  record.Add(call.item.sprite ? call.item.sprite.texture : texture);
  if (call.item.mask) record.Add(call.item.mask->sprite.texture);
}

// The call's program must be in use already, because the uniforms go to the current one.
void WorldPainter::UseMaterial(const Call& call, const ShaderValues& globals) {
  const Material& material = MaterialOf(call.item);
  SetBlend(material.blend);
  glUniform2f(call.program->options, material.alphaCutOff, material.blend == Blend::OPAQUE);
  // Units 0 to 3 have fixed uses, so the first further texture of a material gets unit 4.
  int unit = FIRST_FREE_UNIT;
  for (const Program::Value& value : call.program->program.Values()) {
    if (value.type == GL_SAMPLER_2D) {
      // Its unit was set when the program was made; the texture is bound below, where a sprite's
      // goes before the material's.
      if (value.name == "image") continue;
      glActiveTexture(GL_TEXTURE0 + unit);
      // A name the material doesn't have gives null, for which the store binds white.
      textures_.Bind(TextureOf(material, value.name).get());
      glUniform1i(value.location, unit++);
      continue;
    }
    Program::Set(value, ValueOf(material, globals, value.name));
  }
  glActiveTexture(GL_TEXTURE0 + IMAGE_UNIT);
  const Sprite& sprite = call.item.sprite;
  textures_.Bind(sprite ? sprite.texture.get() : material.texture.get());
  if (call.item.mask) {
    glActiveTexture(GL_TEXTURE0 + MASK_UNIT);
    textures_.Bind(call.item.mask->sprite.texture.get());
  }
}

void WorldPainter::DrawObjects(const Call& call, const Sight& sight, Renderer::Statistics& statistics) {
  const Material& material = MaterialOf(call.item);
  call.program->program.Use();
  glUniformMatrix4fv(call.program->matrix, 1, GL_FALSE, sight.matrix.m);
  glUniform1i(call.program->first, call.firstTexel);
  UseMaterial(call, sight.globals);
  // OpenGL writes no depth while the test is disabled. A material that only writes therefore
  // enables it too, with GL_ALWAYS to let everything pass.
  if (material.depthTest || material.depthWrite)
    glEnable(GL_DEPTH_TEST);
  else
    glDisable(GL_DEPTH_TEST);
  glDepthFunc(material.depthTest ? GL_LEQUAL : GL_ALWAYS);
  glDepthMask(material.depthWrite);
  const CardMesh& mesh = meshes_.Bind(call.item.mesh ? *call.item.mesh : quad_);
  // Instances count from 0 in each call, which is why engineFirst has to bring in the call's first
  // texel.
  glDrawElementsInstanced(GL_TRIANGLES, mesh.indexCount, mesh.indexType, nullptr, call.instances);
  ++statistics.calls;
  // The quad's 6 indices with 10 instances count as 6 / 3 * 10 = 20 triangles.
  statistics.triangles += mesh.indexCount / 3 * call.instances;
}

void WorldPainter::Draw(const Sight& sight, Renderer::Statistics& statistics) {
  if (sight.calls.empty()) return;
  canvas_.Upload(sight.geometry);
  glBindBuffer(GL_TEXTURE_BUFFER, objectBuffer_.Name());
  // One upload serves all calls. A Vector4 has to be exactly four floats, since the buffer is read
  // as GL_RGBA32F texels.
  glBufferData(GL_TEXTURE_BUFFER, static_cast<GLsizeiptr>(sight.objects.size() * sizeof(Vector4)), sight.objects.data(),
               GL_STREAM_DRAW);
  for (const Call& call : sight.calls) {
    if (call.item.list) {
      canvas_.Draw(sight.geometry, call.firstRun, call.endRun, sight.matrix, statistics);
      continue;
    }
    if (call.item.lines) {
      // Lines are hidden by what is in front of them but leave no depth, so they don't hide what
      // is drawn later.
      glEnable(GL_DEPTH_TEST);
      glDepthFunc(GL_LEQUAL);
      glDepthMask(GL_FALSE);
      const Matrix4& transform = call.item.placement.transform;
      // One scale, measured at the middle of the bounds, serves the whole line mesh.
      const Vector3 center = transform.TransformPoint(call.item.lines->GetBounds().Center());
      lines_.Draw(*call.item.lines, call.style, transform, sight.camera, sight.camera.PixelsPerUnitAt(center),
                  statistics);
      continue;
    }
    // Bound again for each of these calls, so it doesn't matter what the other painters bound in
    // between.
    glActiveTexture(GL_TEXTURE0 + OBJECTS_UNIT);
    glBindTexture(GL_TEXTURE_BUFFER, objectTexture_.Name());
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, objectBuffer_.Name());
    DrawObjects(call, sight, statistics);
  }
  // glClear leaves the depth buffer alone while the mask is off, so it must not stay off after the
  // last call.
  glDepthMask(GL_TRUE);
}

}  // namespace engine
