// The figures in the bars at the top.
#pragma once
#include "ui/toolkit/lazyview.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

// Writes what a duty costs and its base income into the Text of its object.
class UpkeepCounter final : public LazyView {
 public:
  static constexpr const char* typeName = "UpkeepCounter";
  static void Describe(engine::Members<UpkeepCounter>& members);

 private:
  void Created() override;
  void Refresh() override;
};

// The career points and the button that spends them on districts. Shown only in free play.
class CareerPointsCounter final : public LazyView {
 public:
  static constexpr const char* typeName = "CareerPointsCounter";
  static void Describe(engine::Members<CareerPointsCounter>& members);

 private:
  void Created() override;
  void Refresh() override;

  engine::Ref<engine::SceneObject> careerPoints_;
  engine::Ref<engine::Text> careerPointsText_;
  engine::Ref<engine::Button> addDistrictButton_;
};

}  // namespace corvantis
