#include "onsite/stage/onsitebackground.h"

#include <algorithm>

#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "incidents/live/elements/incidentonsiteitem.h"

namespace corvantis {
namespace {

const StageArea& NamedAreaOf(const IncidentOnsiteItem& item, const OnsiteBackground& background) {
  const auto& areas = background.spawnAreas;
  if (const auto named = std::ranges::find(areas, item.spawnArea, &StageArea::name); named != areas.end())
    return *named;
  engine::LogWarning("Onsite item '" + item.id + "' requested non-existing spawnArea '" + item.spawnArea + "' in '" +
                     background.id + "'");
  return areas.front();
}

engine::Vector3 PointIn(const StageArea& area) {
  const float x = area.x + engine::RandomRange(-0.5f, 0.5f) * area.width;
  return {x, 0, area.z + engine::RandomRange(-0.5f, 0.5f) * area.depth};
}

bool Separates(const StageArea& doorway, engine::Vector3 a, engine::Vector3 b) {
  return std::min(a.x, b.x) < doorway.x && doorway.x < std::max(a.x, b.x);
}

}  // namespace

void StageArea::Describe(engine::Members<StageArea>& m) {
  using A = StageArea;
  m.XmlElement("area")("name", &A::name)("x", &A::x)("z", &A::z)("width", &A::width)("depth", &A::depth);
}

void StageProp::Describe(engine::Members<StageProp>& m) {
  using P = StageProp;
  m.XmlElement("prop")("name", &P::name)("picture", &P::picture)("x", &P::x)("z", &P::z);
  m("angle", &P::angle)("shown", &P::shown)("shines", &P::shines);
}

void OnsiteBackground::Describe(engine::Members<OnsiteBackground>& m) {
  using B = OnsiteBackground;
  m.XmlElement("background")("id", &B::id)("ground", &B::ground);
  m("spawnAreas", &B::spawnAreas).XmlRequired();
  m("doorWays", &B::doorWays)("props", &B::props)("roofEdge", &B::roofEdge);
}

engine::Vector3 OnsiteBackground::GetSpawnCoordinates(const IncidentOnsiteItem& item) const {
  if (item.xPos && item.yPos) return {*item.xPos, 0, *item.yPos};
  return PointIn(item.spawnArea.empty() ? RandomElement(spawnAreas) : NamedAreaOf(item, *this));
}

std::vector<engine::Vector3> OnsiteBackground::GetPathTo(engine::Vector3 start, engine::Vector3 goal) const {
  std::vector<StageArea> crossed;
  std::ranges::copy_if(doorWays, std::back_inserter(crossed), [&](auto& one) { return Separates(one, start, goal); });
  const auto [left, right] = std::minmax({start.x, goal.x});
  std::vector<engine::Vector3> path = {start};
  for (size_t i = 0; i < crossed.size(); ++i) {
    const float x = crossed[i].x, z = crossed[i].z;
    const float before = i == 0 ? left : (crossed[i - 1].x + x) / 2;
    const float after = i + 1 == crossed.size() ? right : (crossed[i + 1].x + x) / 2;
    path.emplace_back(std::max(before, x - DOOR_MARGIN), 0, z);
    path.emplace_back(std::min(after, x + DOOR_MARGIN), 0, z);
  }
  if (start.x > goal.x) std::reverse(path.begin() + 1, path.end());
  path.push_back(goal);
  return path;
}

bool OnsiteBackground::SameArea(engine::Vector3 a, engine::Vector3 b) const {
  return std::ranges::none_of(doorWays, [&](const StageArea& doorway) { return Separates(doorway, a, b); });
}

}  // namespace corvantis
