// How an event switches on what its call's scene holds ready. What a scene lacks is logged and left out.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "incidents/live/incidentscene.h"

namespace corvantis {

class IncidentWork;
class Scene;

namespace SceneSetup {

// As many as there are, at most.
template <class Item>
std::vector<std::shared_ptr<Item>> ActivateFirst(IncidentScene& scene, int count) {
  auto items = scene.ItemsOf<Item>();
  items.resize(std::clamp<std::ptrdiff_t>(count, 0, std::ssize(items)));
  for (const auto& item : items) item->isActive = true;
  return items;
}

template <class Item>
std::vector<std::shared_ptr<Item>> ActivateAll(IncidentScene& scene) {
  return ActivateFirst<Item>(scene, static_cast<int>(scene.onsiteItems.size()));
}

// Both give null where there is none.
IncidentWork* FindWork(const IncidentScene& scene, std::string_view id);
IncidentWork* ActivateWork(IncidentScene& scene, std::string_view id, float extraWork = 0);
void ActivateWorksContaining(IncidentScene& scene, std::string_view idPart);
void ActivateTimer(IncidentScene& scene, std::string_view id);

void HideBackgroundElements(IncidentScene& scene, const std::vector<std::string>& names);
// With a jam of so many times the usual size, until the scene ends.
void BlockRoad(Scene& scene, float jamSize);

}  // namespace SceneSetup
}  // namespace corvantis
