#include "ui/ingame/onsite/stagecrowd.h"

#include "engine/base/clock.h"
#include "incidents/live/elements/incidentonsiteitem.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "onsite/stage/stagecatalogue.h"

namespace corvantis {
namespace {

constexpr int ROUNDS = 12;
constexpr float SETTLING_SPEED = 10;
// Of a token: the room for its badge, and how far it may hang over the edge of what it stands beside.
constexpr float BADGE_ROOM = 0.12f, OVERHANG = 0.15f;

// Of two that overlap, the one listed first moves away.
enum class Standing { MEMBER, PERSON, WORK };

// Where the content puts him, be it in a car.
bool IsInPlace(const LogicObject& one) {
  const auto* item = dynamic_cast<const OnsiteItemObject*>(&one);
  return item && item->onsiteItem->xPos && item->onsiteItem->yPos &&
         item->Position() == engine::Vector3(*item->onsiteItem->xPos, 0, *item->onsiteItem->yPos);
}

bool IsFlames(const OnsiteItemObject& item) { return item.OnsiteType() == OnsiteItemType::FIRE && item.IsWorkable(); }

// Two that stand on one spot part in a direction of their own.
engine::Vector3 Apart(engine::Vector3 from, engine::Vector3 to, size_t number) {
  const engine::Vector3 gap = to - from;
  const float angle = static_cast<float>(number);
  return gap.SquaredLength() > 1e-4f ? gap.Normalized() : engine::Vector3{std::cos(angle), 0, std::sin(angle)};
}

}  // namespace

float FlameRadius(const OnsiteItemObject& fire) {
  return engine::Lerp(0.45f, 1.6f, std::sqrt(fire.onsiteWork->Progress()));
}

struct StageCrowd::Token {
  const LogicObject* object;
  engine::Vector3 place;
  Standing standing;

  void KeepClearOf(const SquadObject& vehicle, float radius);
  void KeepToItsSide(const StageArea& doorway, float radius);
  void KeepOffTheRoof(float edge, float radius);
  void KeepClearOf(Token& other, float room, size_t number) {
    const float lacking = room - engine::Distance(place, other.place);
    if (lacking <= 0) return;
    const engine::Vector3 push = Apart(place, other.place, number) * lacking;
    const float share = standing == other.standing ? 0.5f : standing > other.standing ? 0 : 1;
    place -= push * share;
    other.place += push * (1 - share);
  }
};

// A rectangle with a margin around it. Without a length and a depth it is round.
struct StageCrowd::Obstacle {
  engine::Vector3 middle;
  float halfLength, halfDepth, margin;
  engine::Quaternion turn = {};

  bool Holds(engine::Vector3 point) const {
    const engine::Vector3 at = turn.Inverse() * (point - middle);
    return std::abs(at.x) < halfLength && std::abs(at.z) < halfDepth;
  }

  void PushOut(Token& token, float tokenRadius) const {
    if (IsInPlace(*token.object) && Holds(token.object->Position())) return;
    const engine::Vector3 at = turn.Inverse() * (token.place - middle);
    engine::Vector3 edge = {std::clamp(at.x, -halfLength, halfLength), 0, std::clamp(at.z, -halfDepth, halfDepth)};
    engine::Vector3 outwards = at - edge;
    const bool isInside = outwards.SquaredLength() < 1e-6f;
    if (isInside) outwards = ToNearestSide(at, edge);
    const float reach = margin + tokenRadius;
    if (isInside || outwards.Length() < reach) token.place = middle + turn * (edge + outwards.Normalized() * reach);
  }

  // Moves the edge there, and returns the way out.
  engine::Vector3 ToNearestSide(engine::Vector3 at, engine::Vector3& edge) const {
    const engine::Vector3 way = {std::copysign(1.f, at.x), 0, std::copysign(1.f, at.z)};
    if (halfLength - std::abs(at.x) < halfDepth - std::abs(at.z)) {
      edge.x = way.x * halfLength;
      return {way.x, 0, 0};
    }
    edge.z = way.z * halfDepth;
    return {0, 0, way.z};
  }
};

// Between parked vehicles are their tags, so people stand before them.
void StageCrowd::Token::KeepClearOf(const SquadObject& vehicle, float radius) {
  const engine::Vector3 at = place - vehicle.Position();
  const float front = vehicle.model.length / 2 + 2 * radius, side = vehicle.model.depth / 2 + Parking::GAP / 2;
  if (std::abs(at.x) < front && std::abs(at.z) < side) place.x += front - at.x;
}

// Making room pushes nobody through a wall, and whoever walks through its door isn't held up.
void StageCrowd::Token::KeepToItsSide(const StageArea& doorway, float radius) {
  const float at = object->Position().x;
  place.x = at < doorway.x ? std::min(place.x, std::max(at, doorway.x - radius))
                           : std::max(place.x, std::min(at, doorway.x + radius));
}

void StageCrowd::Token::KeepOffTheRoof(float edge, float radius) {
  const auto* member = dynamic_cast<const TeamMemberObject*>(object);
  if (!member) return;
  const OnsiteItemObject* work = member->WorkingOn();
  if (!work || work->Position().z < edge) place.z = std::min(place.z, edge - radius);
}

// One who is carried goes where his carrier goes.
std::vector<StageCrowd::Token> StageCrowd::TokensOf(const OnsiteScene& stage) {
  std::vector<Token> tokens;
  for (const OnsiteItemObject* item : stage.itemsMade)
    if (item->IsShown() && !item->carriedBy && !IsFlames(*item))
      tokens.push_back({item, item->Position(), item->work ? Standing::WORK : Standing::PERSON});
  for (const TeamMemberObject* member : stage.teamMembers)
    tokens.push_back({member, member->Position(), Standing::MEMBER});
  return tokens;
}

std::vector<StageCrowd::Obstacle> StageCrowd::ObstaclesOf(const OnsiteScene& stage,
                                                          const std::vector<StageProp>& props) {
  std::vector<Obstacle> obstacles;
  for (const StageProp& prop : props)
    if (const VehicleModel* model = StageCatalogue::Get().FindModel(prop.picture))
      obstacles.push_back({{prop.x, 0, prop.z},
                           model->length / 2,
                           model->depth / 2,
                           0,
                           engine::Quaternion::AngleAxis(-prop.angle, engine::UP)});
  for (const OnsiteItemObject* item : stage.itemsMade)
    if (item->IsShown() && IsFlames(*item)) obstacles.push_back({item->Position(), 0, 0, FlameRadius(*item)});
  return obstacles;
}

void StageCrowd::Arrange(const OnsiteScene& stage, const std::vector<StageProp>& props, float tokenSize) {
  std::vector<Token> tokens = TokensOf(stage);
  const std::vector<Obstacle> obstacles = ObstaclesOf(stage, props);
  const float tokenRadius = tokenSize * (0.5f - OVERHANG);
  const float room = tokenSize * (1 + BADGE_ROOM);
  for (int round = 0; round < ROUNDS; ++round) {
    for (Token& token : tokens) {
      if (token.standing == Standing::WORK) continue;
      for (const Obstacle& obstacle : obstacles) obstacle.PushOut(token, tokenRadius);
      for (const SquadObject* vehicle : stage.squads) token.KeepClearOf(*vehicle, tokenRadius);
    }
    for (size_t i = 0; i < tokens.size(); ++i)
      for (size_t j = i + 1; j < tokens.size(); ++j) tokens[i].KeepClearOf(tokens[j], room, i + j);
    for (Token& token : tokens) {
      for (const StageArea& doorway : stage.background.doorWays) token.KeepToItsSide(doorway, tokenRadius);
      if (stage.background.roofEdge) token.KeepOffTheRoof(*stage.background.roofEdge, tokenRadius);
    }
  }
  const float settled = 1 - std::exp(-SETTLING_SPEED * engine::TheClock().FrameTime());
  std::map<const LogicObject*, engine::Vector3> shifts;
  for (const Token& token : tokens) {
    const engine::Vector3 wanted = token.place - token.object->Position();
    const auto before = shifts_.find(token.object);
    shifts[token.object] = before == shifts_.end() ? wanted : engine::Lerp(before->second, wanted, settled);
  }
  shifts_ = std::move(shifts);
}

engine::Vector3 StageCrowd::PlaceOf(const LogicObject& one) const { return one.Position() + ShiftOf(one); }

engine::Vector3 StageCrowd::ShiftOf(const LogicObject& one) const {
  const auto* item = dynamic_cast<const OnsiteItemObject*>(&one);
  const auto found = shifts_.find(item && item->carriedBy ? item->carriedBy : &one);
  return found == shifts_.end() ? engine::Vector3() : found->second;
}

}  // namespace corvantis
