#include "ui/summary/outcomeline.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

struct MarkLook {
  SceneType service;
  engine::ShapeKind shape;
  const char* color;
};
constexpr MarkLook MARK_LOOKS[] = {{SceneType::FIRE, engine::ShapeKind::HEXAGON, "fire"},
                                   {SceneType::MEDICAL, engine::ShapeKind::CIRCLE, "medical"},
                                   {SceneType::POLICE, engine::ShapeKind::SHIELD, "police"}};

MarkLook MarkOf(const IncidentInstance& incident) {
  for (const MarkLook& look : MARK_LOOKS)
    for (const auto& scene : incident.scenes)
      if (HasAll(scene->finalSceneType, look.service)) return look;
  return {SceneType::UNKNOWN, engine::ShapeKind::DIAMOND, "story"};
}

struct Mark {
  const IncidentInstance* incident;
  float x;  // of the line
};

// Those that began at nearly the same time make room for each other.
std::vector<Mark> Spread(const std::vector<std::shared_ptr<const IncidentInstance>>& incidents) {
  constexpr float MARK_WIDTH = 0.026f;
  std::vector<Mark> marks;
  for (const auto& incident : incidents)
    marks.push_back({incident.get(), incident->startedAt / TimeController::DutyTime()});
  std::ranges::stable_sort(marks, {}, &Mark::x);
  const float gap = std::min(MARK_WIDTH, 1.0f / static_cast<float>(marks.size() + 1));
  float least = 0, room = gap * static_cast<float>(marks.size());
  for (Mark& mark : marks) {
    room -= gap;
    mark.x = std::min(std::max(mark.x, least), 1 - room);
    least = mark.x + gap;
  }
  return marks;
}

void FillMark(engine::SceneObject& mark, const Mark& placed) {
  const auto [incident, x] = placed;
  engine::Rectangle::Of(mark)->SetAnchors({x, 0}, {x, 1});
  const bool isResolved = incident->opinionEffect >= 0;
  Part(mark, "resolved").SetActive(isResolved);
  Part(mark, "unresolved").SetActive(!isResolved);
  const MarkLook look = MarkOf(*incident);
  const engine::Color color = StyleColor(look.color);
  auto& shape = Part<engine::Shape>(mark, isResolved ? "filled" : "hollow");
  shape.SetKind(look.shape);
  isResolved ? shape.SetColor(color) : shape.SetBorder(2, color);
}

}  // namespace

void OutcomeLine::Describe(engine::Members<OutcomeLine>& m) {
  m.Base<Component>()("markTemplate", &OutcomeLine::markTemplate_);
}
REGISTER_TYPE(OutcomeLine);

void OutcomeLine::Show(const std::vector<std::shared_ptr<const IncidentInstance>>& incidents) {
  Repeat(*markTemplate_, Spread(incidents), FillMark);
}

}  // namespace corvantis
