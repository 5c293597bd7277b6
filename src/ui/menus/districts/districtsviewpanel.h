// Shows a DistrictChoice: the map, the career points, the lists of districts and the button that goes on. What the
// choice is for is up to the component beside it.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "city/choice/districtchoice.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Canvas;
}  // namespace engine

namespace corvantis {

class DistrictsViewport;
class PointerLabel;
class PointsMeter;

class DistrictsViewPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "DistrictsViewPanel";
  static void Describe(engine::Members<DistrictsViewPanel>& members);

  // Fills the screen with the city until Deactivate. False where its districts are of no use: the player has been told.
  bool Activate(std::shared_ptr<DistrictsData> city, DistrictChoice::Terms terms);
  void Deactivate();
  DistrictChoice& Choice() const { return *choice_; }
  void GiveStage(int index);  // and lets its districts light up

  // Texts may be keys. The second button is hidden without one.
  void SetHeading(std::string title, std::string explanation);
  void SetStartButton(std::string text, std::function<void()> action);
  void SetSecondButton(std::string text, std::string icon = {}, std::function<void()> action = {});
  void InvokeStartActionStartBtn();

 private:
  void Created() override;
  void DistrictClicked(size_t district);
  void ShowChoice();
  void ShowLists();
  void FillRow(engine::SceneObject& row, size_t district);
  void ShowPoints();
  void ShowHovered();
  void HideCanvasesBehind();

  std::unique_ptr<DistrictChoice> choice_;
  std::vector<engine::Ref<engine::Canvas>> hidden_;
  engine::Ref<DistrictsViewport> districtsViewport_;
  engine::Ref<PointerLabel> pseudoTooltip_;
  engine::Ref<PointsMeter> meter_;
  engine::Ref<engine::Button> startBtn_, secondBtn_;
  engine::Ref<engine::SceneObject> chosenRow_, openRow_, tooExpensiveRow_;  // templates
  std::map<size_t, engine::Ref<engine::SceneObject>> rows_;                 // by their districts
};

}  // namespace corvantis
