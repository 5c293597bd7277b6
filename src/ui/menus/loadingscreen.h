// Covers the screen while a city is being built.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Bar;
class Text;
}  // namespace engine

namespace corvantis {

class LoadingScreen final : public engine::Component {
 public:
  static constexpr const char* typeName = "LoadingScreen";
  static void Describe(engine::Members<LoadingScreen>& members);

  // Fades out and is gone.
  void Finish();

 private:
  void Update() override;
  engine::Routine FadeOut();

  engine::Ref<engine::Text> stage_;
  engine::Ref<engine::Bar> progress_;
};

}  // namespace corvantis
