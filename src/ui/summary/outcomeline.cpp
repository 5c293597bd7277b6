#include "ui/summary/outcomeline.h"

#include <algorithm>

#include "core/text/lxmanager.h"
#include "duty/timecontroller.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layouts.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/shape.h"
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

void FillMark(engine::SceneObject& mark, const IncidentInstance* incident) {
  const float x = std::clamp(incident->startedAt / TimeController::DutyTime(), 0.0f, 1.0f);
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

void OutcomeLine::Show(const std::vector<const IncidentInstance*>& incidents) {
  Repeat(*markTemplate_, incidents, FillMark);
}

}  // namespace corvantis
