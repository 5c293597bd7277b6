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

constexpr float MARK_WIDTH = 0.025f;  // of the line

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

bool IsResolved(const IncidentInstance& incident) { return incident.opinionEffect >= 0; }

struct Mark {
  const IncidentInstance* incident;
  float x;      // of the line
  int row = 0;  // counted from the line
};
using Column = std::vector<Mark>;

// Marks of incidents that began at nearly the same time stand on each other.
std::vector<Column> Stack(std::vector<Mark> marks) {
  constexpr size_t ROWS = 3;
  std::ranges::stable_sort(marks, {}, &Mark::x);
  std::vector<Column> columns;
  for (Mark& mark : marks) {
    if (columns.empty() || columns.back().size() == ROWS || mark.x - columns.back().front().x >= MARK_WIDTH)
      columns.emplace_back();
    mark.row = static_cast<int>(columns.back().size());
    columns.back().push_back(mark);
  }
  return columns;
}

// Moves columns that overlap apart, to both sides, so that each stays near its hour.
void Spread(std::vector<Column>& columns) {
  struct Crowd {
    float sum;  // over its columns: where the first must stand for this one to keep its place
    int count = 1;
    float Start() const { return sum / static_cast<float>(count); }
  };
  const float gap = std::min(MARK_WIDTH, 1.0f / static_cast<float>(columns.size() + 1));
  std::vector<Crowd> crowds;
  for (float before = 0; const Column& column : columns) {
    Crowd crowd{column.front().x - before};
    for (; !crowds.empty() && crowds.back().Start() >= crowd.Start(); crowds.pop_back())
      crowd.sum += crowds.back().sum, crowd.count += crowds.back().count;
    crowds.push_back(crowd);
    before += gap;
  }
  const float last = 1 - gap * static_cast<float>(columns.size());
  auto column = columns.begin();
  for (float before = 0; const Crowd& crowd : crowds)
    for (int i = 0; i < crowd.count; ++i, ++column, before += gap)
      for (Mark& mark : *column) mark.x = std::clamp(crowd.Start(), 0.f, last) + before;
}

void FillMark(engine::SceneObject& mark, const Mark& placed) {
  constexpr float ROW_HEIGHT = 19;
  const bool isResolved = IsResolved(*placed.incident);
  const float height = ROW_HEIGHT * static_cast<float>(placed.row);
  engine::Rectangle::Of(mark)->SetAnchors({placed.x, 0}, {placed.x, 1});
  engine::Rectangle::Of(mark)->SetPosition({0, isResolved ? height : -height});
  Part(mark, "resolved").SetActive(isResolved);
  Part(mark, "unresolved").SetActive(!isResolved);
  Part(Part(mark, isResolved ? "resolved" : "unresolved"), "stem").SetActive(placed.row == 0);
  const MarkLook look = MarkOf(*placed.incident);
  const engine::Color color = StyleColor(look.color);
  auto& shape = Part<engine::Shape>(mark, isResolved ? "filled" : "hollow");
  shape.SetKind(look.shape);
  if (isResolved)
    shape.SetColor(color);
  else
    shape.SetBorder(2, color);
}

}  // namespace

void OutcomeLine::Describe(engine::Members<OutcomeLine>& m) {
  m.Base<Component>()("markTemplate", &OutcomeLine::markTemplate_);
}
REGISTER_TYPE(OutcomeLine);

void OutcomeLine::Show(const std::vector<std::shared_ptr<const IncidentInstance>>& incidents) {
  std::vector<Mark> placed;
  for (const bool areResolved : {true, false}) {
    std::vector<Mark> side;
    for (const auto& incident : incidents)
      if (IsResolved(*incident) == areResolved)
        side.push_back({incident.get(), incident->startedAt / TimeController::DutyTime()});
    std::vector<Column> columns = Stack(std::move(side));
    Spread(columns);
    for (const Column& column : columns) placed.insert(placed.end(), column.begin(), column.end());
  }
  Repeat(*markTemplate_, placed, FillMark);
}

}  // namespace corvantis
