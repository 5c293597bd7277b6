#pragma once
#include <string>

#include "engine/scene/component.h"

namespace corvantis {

// Lets the player rate a call, once. The rating goes to the server that the settings name, if they name one.
class CallStars final : public engine::Component {
 public:
  static constexpr const char* typeName = "CallStars";
  static void Describe(engine::Members<CallStars>& members);

  void TurnOnIfNeed(const std::string& callId);
  // Stores and sends the rating, if one was given.
  void TurnOff();

 private:
  void Select(int stars);

  std::string callId_;
  int starsSelect_ = 0;
  engine::Ref<engine::SceneObject> starTemplate_;
};

}  // namespace corvantis
