#include "facilities/cctv.h"

#include <algorithm>

#include "config/config.h"
#include "config/gameconfig.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"

namespace corvantis {

float CcTv::GetSearchEfficiency() const {
  return Config::instance().devConfig.game->facilities.cctvSearchSolvingEfficiency;
}

void CcTv::Work(const GameManager& game) {
  std::vector<engine::Ref<Scene>> seen;
  for (const auto& scene : game.sceneList)
    if (Sees(*scene)) seen.push_back(scene);
  Watch(std::move(seen));
}

void CcTv::Watch(std::vector<engine::Ref<Scene>> scenes) {
  const auto before = std::exchange(watched_, std::move(scenes));
  for (const auto& scene : before)
    if (scene && !std::ranges::count(watched_, scene)) scene->RemoveCamera(*this);
  for (const auto& scene : watched_)
    if (scene && !std::ranges::count(before, scene)) scene->AddCamera(*this);
}

}  // namespace corvantis
