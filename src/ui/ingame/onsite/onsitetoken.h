// A member or an item as a round portrait with a ring and a badge, or as the sign of its work:
//   <include layout="OnsiteToken" name="token"/>
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
class Icon;
class Ring;
class Shape;
}  // namespace engine

namespace corvantis {

class LogicObject;
class OnsiteItemObject;
class PersonDetails;
class PersonImage;
class TeamMemberObject;

class OnsiteToken final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsiteToken";
  static void Describe(engine::Members<OnsiteToken>& members);

  // Cheap enough for every frame.
  void Show(TeamMemberObject& member);
  void Show(OnsiteItemObject& item);
  void SetPointedAt(bool pointedAt);

 private:
  void Update() override;
  // False where it shows that one already.
  bool Bind(LogicObject& object, PersonDetails* person);
  void BlinkOn(engine::Event<>& hurt);
  void ShowBadge(const std::string& icon);

  engine::Ref<engine::SceneObject> face_, halo_;
  engine::Ref<PersonImage> portrait_;
  engine::Ref<engine::Ring> ring_;
  engine::Ref<engine::Shape> sign_, badge_;
  engine::Ref<engine::Icon> signIcon_, badgeIcon_;

  engine::Ref<LogicObject> shown_;
  std::shared_ptr<engine::Subscriber> binding_;
  float blinkLeft_ = 0;  // real seconds
};

}  // namespace corvantis
