// The credits, in front of the menu: a card for each author, a page for the voices, and the closing words. Each is a
// sequence. Space holds them still.
#pragma once
#include "core/update/scenesingleton.h"

namespace engine {
class SequencePlayer;
}  // namespace engine

namespace corvantis {

class Credits final : public SceneSingleton<Credits> {
 public:
  static constexpr const char* typeName = "Credits";
  static void Describe(engine::Members<Credits>& members);

  static void ShowCredits();
  // Leaves the game, or builds the menu anew, and shows them there.
  static void ShowCreditsInMenu();
  // The way out of a story that is over; without an audience only to the menu.
  static void EndStory();

 private:
  void Started() override;
  void Destroyed() override;
  engine::Routine Run();
  engine::Routine Show(engine::SequencePlayer& page);

  engine::Ref<engine::SequencePlayer> authorsDirector_, voiceoverAuthorsDirector_, additionalTextDirector_;
  engine::Ref<engine::SceneObject> voiceTemplate_;
};

}  // namespace corvantis
