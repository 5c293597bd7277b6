#include "ui/ingame/fire/fireview.h"

#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/math/gridfunctions.h"
#include "engine/animation/curve.h"
#include "engine/base/clock.h"
#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layouts.h"
#include "engine/view/meshview.h"
#include "map/data/mapgrid.h"
#include "simulation/fire/cityfire.h"
#include "ui/ingame/fire/firevaluesview.h"
#include "ui/ingame/map/mapcellgrid.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr float CONVERGENCE_RATE = 2;  // a real second

// The texture's smoothing blends each cell with its neighbours; noise that drifts with the wind frays the edges.
constexpr const char* FLAMES_SHADER = R"(
  uniform vec4 flame, flameCore, ember, ash;
  uniform vec3 _NoiseVector;
  uniform vec2 mapSize;
  uniform float cellSize, seconds;
  float Hash(vec2 p) { return fract(sin(dot(mod(p, 251.0), vec2(12.9898, 78.233))) * 43758.5453); }
  float Noise(vec2 p) {
    vec2 i = floor(p), f = smoothstep(0.0, 1.0, fract(p));
    return mix(mix(Hash(i), Hash(i + vec2(1.0, 0.0)), f.x), mix(Hash(i + vec2(0.0, 1.0)), Hash(i + 1.0), f.x), f.y);
  }
  vec4 Over(vec4 below, vec3 paint, float alpha) { return mix(below, vec4(paint, 1.0), alpha); }
  vec4 Surface() {
    vec2 p = position.xz / cellSize;
    vec2 fray = (vec2(Noise(p * 2.3), Noise(p * 2.3 + 40.0)) - 0.5) * 0.55 * cellSize;
    vec3 look = Image((position.xz + fray) / mapSize + vec2(0.0, 1.0)).rgb;
    vec2 drift = normalize(_NoiseVector.xz + vec2(0.0, -0.001)) * seconds;
    float flicker = 0.6 * Noise(p * 3.0 + drift * 0.9) + 0.4 * Noise(p * 7.0 + drift * 2.1);
    float heat = look.r * (0.45 + 1.1 * flicker);
    vec4 sum = Over(vec4(0.0), ash.rgb, ash.a * smoothstep(0.2, 0.6, look.b));
    sum = Over(sum, ember.rgb, look.g * smoothstep(0.55, 0.9, Noise(p * 9.0)) * (0.4 + 0.6 * flicker));
    sum = Over(sum, ember.rgb, 0.55 * smoothstep(0.02, 0.35, heat));
    sum = Over(sum, flame.rgb, 0.85 * smoothstep(0.25, 0.6, heat));
    sum = Over(sum, flameCore.rgb, 0.9 * smoothstep(0.65, 1.15, heat));
    return vec4(sum.rgb / max(sum.a, 0.001), sum.a);
  })";

constexpr const char* SPRAY_SHADER = R"(
  uniform float seconds;
  vec4 Surface() {
    float fromMiddle = length(uv - 0.5) * 2.0;
    float ripple = smoothstep(0.55, 1.0, sin(fromMiddle * 14.0 - seconds * 5.0));
    return vec4(color.rgb, color.a * (0.25 + 0.75 * ripple) * (1.0 - smoothstep(0.8, 1.0, fromMiddle)));
  })";

std::shared_ptr<engine::Material> FireMaterial(const char* name, const char* code) {
  engine::DefineShader({.name = name, .code = code});
  return std::make_shared<engine::Material>(engine::Material{.shader = name, .depthTest = false});
}

std::shared_ptr<engine::Material> FlamesOver(const BigFireGrid& grid) {
  auto material = FireMaterial("flames", FLAMES_SHADER);
  engine::Picture cells(grid.Width(), grid.Height());
  for (size_t alpha = 3; alpha < cells.pixels.size(); alpha += 4) cells.pixels[alpha] = 255;
  material->texture = std::make_shared<engine::Texture>(std::move(cells));
  for (const char* color : {"flame", "flameCore", "ember", "ash"}) material->values.Set(color, StyleColor(color));
  material->values.Set("mapSize", engine::Vector3(grid.Width(), grid.Height(), 0) * grid.CellSize());
  material->values.Set("cellSize", grid.CellSize());
  return material;
}

// Flames, embers and ash, each by the cell's fire.
engine::Vector3 LookOfCell(const FireCell& cell) {
  static const engine::Curve FLAMES{{0, 0}, {10, 0.45f}, {100, 0.75f}, {600, 1}};
  static const engine::Curve BURNING_OUT{{0, 0}, {0.05f, 1}, {100, 1}, {300, 0}};
  static const engine::Curve BURNED_OUT{{0, 1}, {200, 0.5f}};
  const auto fire = static_cast<float>(cell.fire);
  const bool isSpent = !cell.fireSafe && cell.fuel <= Config::instance().devConfig.bigFire->burnedOutThreshold;
  if (!isSpent) return {FLAMES.Evaluate(fire), 0, 0};
  return {FLAMES.Evaluate(fire), BURNING_OUT.Evaluate(fire), BURNED_OUT.Evaluate(fire)};
}

}  // namespace

void FireView::Show(CityFire& fire, const MapGrid& map) {
  fire_ = &fire;
  BigFireGrid& grid = fire.Grid();
  const int cellsPerTile = grid.Width() / map.gridSpanW;
  isShown_ = {grid.Width(), grid.Height()};
  burning_ = &MapCellGrid::Create("fireAnimation", map, cellsPerTile);
  burning_->View().material = flames_ = FlamesOver(grid);
  water_ = &MapCellGrid::Create("fireExtinguishing", map, cellsPerTile);
  water_->View().material = spray_ = FireMaterial("spray", SPRAY_SHADER);
  water_->View().order = 1;
  grid.CellIgnited.Add(this, &FireView::AddCell);
  grid.ExtinguishingChanged.Add(this, &FireView::ShowWater);
  if (Config::instance().devConfig.bigFire->spawnDebugGrid)
    Object().Add<FireValuesView>().Show(fire, MapCellGrid::Create("fireDebug", map, cellsPerTile));
}

// Its glow reaches into the neighbours.
void FireView::AddCell(engine::Vector2Int cell) {
  if (isShown_(cell.x, cell.y)) return;
  isShown_(cell.x, cell.y) = true;
  shown_.push_back({cell});
  burning_->Colorize(cell, engine::WHITE);
  for (const engine::Vector2Int beside : GridFunctions::GetAdjacentCells(cell, isShown_.Width(), isShown_.Height()))
    burning_->Colorize(beside, engine::WHITE);
}

void FireView::ShowWater(engine::Vector2Int cell) {
  if (fire_->Grid()[cell].extinguish > 0)
    water_->Colorize(cell, StyleColor("spray"));
  else
    water_->Remove(cell);
}

void FireView::Update() {
  if (shown_.empty() || !fire_) return;
  for (const auto& material : {flames_, spray_})
    material->values.Set("seconds", static_cast<float>(engine::TheClock().Time()));
  burning_->Object().SetActive(ViewData::IsVisible(MapLayer::FIRE));
  if (!ViewData::IsVisible(MapLayer::FIRE)) return;
  const float share = engine::Clamp01(CONVERGENCE_RATE * engine::TheClock().FrameTime());
  for (Shown& shown : shown_) Ease(shown, share);
}

void FireView::Ease(Shown& shown, float share) {
  const engine::Vector3 target = LookOfCell(fire_->Grid()[shown.cell]);
  if (shown.look == target) return;
  shown.look = Distance(shown.look, target) < epsilonStopSetMaterial ? target : Lerp(shown.look, target, share);
  uint8_t* pixel = flames_->texture->Change(shown.cell.y, 1).At(shown.cell.x, shown.cell.y);
  for (const float value : {shown.look.x, shown.look.y, shown.look.z}) *pixel++ = static_cast<uint8_t>(value * 255);
}

}  // namespace corvantis
