#include "ui/ingame/units/pathline.h"

#include <vector>

#include "config/config.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "config/technicalconfig.h"
#include "core/math/vectors.h"
#include "engine/base/enumtable.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "ui/ingame/map/markscale.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// In pixels of the canvas.
struct PathLook {
  float width, casing, stop;
  const char* casingColor;
  float alpha = 1, dash = 0;
};

// Later ones lie on top.
constexpr engine::EnumTable<PathLineType::PLANNED, PathLook> PATH_LOOKS = {{
    {.width = 5, .casing = 2, .stop = 10, .casingColor = "routeCasing"},
    {.width = 5, .casing = 1.5f, .stop = 10, .casingColor = "selectedRouteCasing"},
    {.width = 2.5f, .casing = 0, .stop = 5, .casingColor = "routeCasing", .alpha = 0.45f},
    {.width = 3, .casing = 1.5f, .stop = 10, .casingColor = "routeCasing", .dash = 8},
}};

constexpr engine::LineWidth HAIRLINE{.pixels = 1};  // the look widens it
constexpr engine::Vector3 DOT_LENGTH{0.0005f, 0, 0};

// The looks are those of the default settings.
float WidthFactor() {
  static const GameConfig USUAL;
  const GameConfig& config = *Config::instance().devConfig.game;
  const bool isFar = ViewData::CameraHeight() > config.cameraDistanceToChangeWidthOfPath;
  return isFar ? config.pathWidth / USUAL.pathWidth : config.smallWidthOfPath / USUAL.smallWidthOfPath;
}

engine::LineView* NewLineView(engine::SceneObject& parent) {
  auto& view = engine::World::Current().Create("line", &parent).Add<engine::LineView>();
  view.lines = std::make_shared<engine::LineMesh>();
  view.SetEnabled(false);
  return &view;
}

}  // namespace

PathLine::PathLine(engine::SceneObject& parent) : line_(NewLineView(parent)), stops_(NewLineView(parent)) {}

bool PathLine::AreHidden() {
  const Config& config = Config::instance();
  return config.playerConfig.options.gameplay.hidePath &&
         ViewData::CameraHeight() >
             ViewData::WithinReach(config.devConfig.optimizationConfig->whenStopDrawLineCameraDistance);
}

void PathLine::Show(std::span<const engine::Vector3> points, bool stopsAtEach) {
  if (points.size() < 2) return Hide();
  std::vector<engine::Vector3> onGround;
  for (const engine::Vector3& point : points) onGround.push_back(ToVector3WithoutY(point));
  line_->SetPoints(onGround, HAIRLINE);
  stops_->lines->Clear();
  for (size_t i = stopsAtEach ? 1 : onGround.size() - 1; i < onGround.size(); ++i)
    stops_->lines->Add(std::array{onGround[i], onGround[i] + DOT_LENGTH}, HAIRLINE);
  SetPassed(0);
  line_->SetEnabled(true);
  stops_->SetEnabled(true);
}

void PathLine::Hide() {
  line_->SetEnabled(false);
  stops_->SetEnabled(false);
}

void PathLine::SetLook(PathLineType type, std::string_view color) {
  const PathLook& look = PATH_LOOKS[type];
  const float scale = MarkScale::Share() * WidthFactor();
  for (engine::LineView* view : {line_.Get(), stops_.Get()}) {
    view->style.color = StyleColor(color).WithAlpha(look.alpha);
    view->style.casingColor = StyleColor(look.casingColor);
    view->style.casing = look.casing * scale;
    view->style.widen = (view == line_ ? look.width : look.stop) * scale - HAIRLINE.pixels;
    view->order = 2 * (type == PathLineType::PATROL ? -1 : static_cast<int>(type)) + (view == stops_);
  }
  line_->style.dash = line_->style.gap = look.dash * scale;
}

void PathLine::SetPassed(float length) { line_->style.from = length; }

}  // namespace corvantis
