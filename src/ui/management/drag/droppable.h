// Marks an element as a place to drop things on. The row that it belongs to says what it stands for.
#pragma once
#include <memory>

#include "engine/base/enumerators.h"
#include "engine/scene/component.h"

namespace corvantis {

class District;
class Squad;
class TeamMember;

enum class DroppableType { SQUAD, VEHICLE, MEMBER, DISTRICT };
ENUMERATORS(DroppableType, SQUAD, VEHICLE, MEMBER, DISTRICT)

class Droppable final : public engine::Component {
 public:
  static constexpr const char* typeName = "Droppable";
  static void Describe(engine::Members<Droppable>& members);

  DroppableType type = DroppableType::SQUAD;
  std::weak_ptr<Squad> squad;  // also of a vehicle and a member
  std::weak_ptr<TeamMember> member;
  engine::Ref<District> district;
};

}  // namespace corvantis
