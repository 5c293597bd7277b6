#include "engine/base/guarded.h"
#include "engine/base/type.h"
#include "engine/files/folders.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/texture.h"
#include "engine/view/view.h"

namespace corvantis {
namespace {

constexpr uint32_t GLOBE_ROWS = 48, GLOBE_COLUMNS = 96;

// The pictures give only where the land is, how bright, and where people live; the colours are the map's.
constexpr const char* GLOBE_CODE = R"(
  uniform sampler2D _Night;
  uniform vec3 _Eye, _Land, _Sea, _Air, _Lamps;
  vec4 Surface() {
    vec3 normal = normalize(position - _Center), day = texture(image, uv).rgb, night = texture(_Night, uv).rgb;
    float land = smoothstep(-0.05, 0.03, max(day.r, day.g) - 0.85 * day.b);
    vec3 ground = mix(_Sea, _Land * (0.7 + 0.8 * day.g), land);
    vec2 cell = uv * vec2(24.0, 12.0), line = abs(fract(cell - 0.5) - 0.5) / fwidth(cell);
    ground += _Air * 0.06 * max(1.0 - min(line.x, line.y), 0.0) * (1.0 - land);
    float sun = 0.5 + 0.5 * dot(normal, vec3(-0.5, 0.55, -0.67));
    float rim = 1.0 - max(dot(normal, normalize(_Eye - position)), 0.0);
    vec3 lamps = _Lamps * smoothstep(0.1, 0.9, night.r - 0.3 * night.b);
    return vec4(ground * (0.25 + 0.95 * sun * sun) + lamps + _Air * rim * rim * rim * (0.15 + 0.6 * sun), 1.0);
  })";

// Longitude 0 looks along -z, with the east at +x.
std::shared_ptr<engine::Mesh> MakeGlobeMesh() {
  auto mesh = std::make_shared<engine::Mesh>();
  for (uint32_t row = 0; row <= GLOBE_ROWS; ++row)
    for (uint32_t column = 0; column <= GLOBE_COLUMNS; ++column) {
      const engine::Vector2 uv{static_cast<float>(column) / GLOBE_COLUMNS, static_cast<float>(row) / GLOBE_ROWS};
      const auto at = static_cast<uint32_t>(mesh->uv.size()), above = at + GLOBE_COLUMNS + 1;
      mesh->uv.push_back(uv);
      mesh->positions.push_back(engine::Quaternion::Euler({uv.y * 180 - 90, 180 - uv.x * 360, 0}) * -engine::FORWARD);
      if (row < GLOBE_ROWS && column < GLOBE_COLUMNS)
        mesh->indices.insert(mesh->indices.end(), {at, at + 1, above, at + 1, above + 1, above});
    }
  mesh->Changed();
  return mesh;
}

std::shared_ptr<engine::Texture> LoadEarthPicture(const char* file) {
  engine::Picture picture(1, 1);
  engine::Guarded([&] { picture = engine::LoadPicture(engine::GameFolders().data / "Earth" / file); });
  return std::make_shared<engine::Texture>(std::move(picture), engine::Texture::Filter::MIPMAPS, true);
}

// The Earth, with a radius of 1.
class Globe final : public engine::View {
 public:
  static constexpr const char* typeName = "Globe";
  static void Describe(engine::Members<Globe>& m) {
    m.Base<View>()("land", &Globe::land_)("sea", &Globe::sea_)("air", &Globe::air_)("lamps", &Globe::lamps_);
  }

 private:
  void Show(engine::RenderQueue& queue, const engine::Camera&) const override {
    if (!mesh_) Make();
    const engine::Placement placement = Place();
    material_->values.Set("_Center", placement.transform.TransformPoint({}));
    queue.Add(placement, mesh_, material_);
  }

  void Make() const {
    engine::DefineShader({.name = "globe", .code = GLOBE_CODE, .objectValues = {"vec3 _Center"}});
    mesh_ = MakeGlobeMesh();
    material_ = std::make_shared<engine::Material>(engine::Material{.shader = "globe",
                                                                    .texture = LoadEarthPicture("earth.jpg"),
                                                                    .blend = engine::Blend::OPAQUE,
                                                                    .depthWrite = true});
    material_->textures.emplace_back("_Night", LoadEarthPicture("night.jpg"));
    for (const auto& [name, value] : {std::pair{"_Land", land_}, {"_Sea", sea_}, {"_Air", air_}, {"_Lamps", lamps_}})
      material_->values.Set(name, value);
  }

  engine::Color land_, sea_, air_, lamps_;
  mutable std::shared_ptr<engine::Mesh> mesh_;  // made when it is first drawn
  mutable std::shared_ptr<engine::Material> material_;
};
REGISTER_TYPE(Globe);

}  // namespace
}  // namespace corvantis
