// A member on a squad's card. A click offers others for the seat, the small button other gear; dragged to the card's
// trash the member goes to the reserve.
#pragma once
#include <memory>

#include "ui/toolkit/lists/listelement.h"

namespace engine {
class Button;
class Image;
class Text;
struct PointerEvent;
}  // namespace engine

namespace corvantis {

class PersonImage;
class TeamMember;

class TeamMemberTag final : public ListElement<std::shared_ptr<TeamMember>> {
 public:
  static constexpr const char* typeName = "TeamMemberTag";
  static void Describe(engine::Members<TeamMemberTag>& members);

  void UpdateElementData() override;
  void ShowSelection();

 private:
  void Created() override;
  void SetTooltips();
  void ButtonAction() override;
  void RemoveFromSquadAction();
  void ExplainMove(const engine::PointerEvent& drop);
  void UpdateGear();
  bool IsDriver() const;

  engine::Ref<PersonImage> picture_;
  engine::Ref<engine::Text> memberName_;
  engine::Ref<engine::Button> gearButton_, toReserveButton_;
  engine::Ref<engine::Image> gearIcon_;
  engine::Ref<engine::SceneObject> plusSign_, driverIcon_, memberFrame_, gearFrame_;
};

}  // namespace corvantis
