// A page of the main menu. It is opened and closed by making its object active or not.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace corvantis {

class PlayMenuPanel : public engine::Component {
 public:
  static constexpr const char* typeName = "PlayMenuPanel";
  static void Describe(engine::Members<PlayMenuPanel>& members);

  engine::Event<> WentBack;  // for whoever opened it

 protected:
  void Created() override;  // overridden ones call it
  virtual void Back() { WentBack(); }

 private:
  engine::Ref<engine::Button> backButton_;
};

}  // namespace corvantis
