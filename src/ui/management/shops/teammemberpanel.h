// The people in the reserve, for hire and in hospital. Under the filter DISPATCHER: those for the selected district.
#pragma once
#include "ui/management/shops/shoppage.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class PersonResource;
class TagShow;

class TeamMemberPanel final : public ShopPage {
 public:
  static constexpr const char* typeName = "TeamMemberPanel";
  static void Describe(engine::Members<TeamMemberPanel>& members);

 private:
  using People = std::vector<std::shared_ptr<PersonResource>>;

  void Created() override;
  void Refresh() override;
  static People Shown(People people);

  engine::Ref<TagShow> tagShow_;
  engine::Ref<ListView> teamMemberShop_, teamMemberReserve_, teamMemberHospital_;
  engine::Ref<engine::Button> removeDispatcherButton_;
  engine::Ref<engine::Text> reserveTitle_;
};

class TeamMemberInjuredLabel final : public ListElement<std::shared_ptr<PersonResource>> {
 public:
  static constexpr const char* typeName = "TeamMemberInjuredLabel";
  static void Describe(engine::Members<TeamMemberInjuredLabel>& members);

  void UpdateElementData() override;
};

class TeamMemberLabel final : public ListElement<std::shared_ptr<PersonResource>> {
 public:
  static constexpr const char* typeName = "TeamMemberLabel";
  static void Describe(engine::Members<TeamMemberLabel>& members);

  void UpdateElementData() override;

 private:
  bool isForHire_ = false;
};

}  // namespace corvantis
