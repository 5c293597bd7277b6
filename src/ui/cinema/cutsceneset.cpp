#include "ui/cinema/cutsceneset.h"

#include "engine/graphics/texture.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layouts.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr float ROOM_SCREEN_ASPECT = 16.0f / 9;

// The middle of it, as much as fills a screen of the room.
engine::Sprite CutToScreens(const std::shared_ptr<engine::Texture>& gameView) {
  const engine::Vector2 size{static_cast<float>(gameView->Width()), static_cast<float>(gameView->Height())};
  const float wider = size.x / size.y / ROOM_SCREEN_ASPECT;
  const engine::Vector2 part{std::min(1 / wider, 1.0f), std::min(wider, 1.0f)};
  return {.texture = gameView, .uv = {(1 - part.x) / 2, (1 - part.y) / 2, part.x, part.y}, .size = size * part};
}

}  // namespace

void BuildCutsceneSet(engine::SceneObject& set, std::shared_ptr<engine::Texture> gameView) {
  engine::Layouts::Current().Build("CutsceneSet", &set);
  if (!gameView) return;
  for (const char* screen : {"wallPicture", "operatorScreen"})
    Part<engine::Image>(set, screen).SetSprite(CutToScreens(gameView));
}

}  // namespace corvantis
