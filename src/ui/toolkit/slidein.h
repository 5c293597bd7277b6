// Lets its element fade in whenever it is shown, coming from so far away: add="SlideIn" from="-24 0"
// One that a Row or Column places only fades. Hidden, it fades out.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class SlideIn final : public engine::Component {
 public:
  static constexpr const char* typeName = "SlideIn";
  static void Describe(engine::Members<SlideIn>& members);

  // Shows it at once, where it takes another's place.
  void Finish();

 private:
  void Enabled() override;
  void Disabled() override;
  void Show(float part);

  engine::Vector2 from_;
  std::string motion_ = "panel";
  engine::Vector2 shift_;  // from its place
};

}  // namespace corvantis
