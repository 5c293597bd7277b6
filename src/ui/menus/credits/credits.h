// The credits, in front of the menu: a card for each author, a page for the voices, pages for supporters where there
// are any, and the closing words. Each is a sequence. Space holds them still.
#pragma once
#include <string>
#include <vector>

#include "core/update/scenesingleton.h"

namespace engine {
class SequencePlayer;
class Text;
}  // namespace engine

namespace corvantis {

struct KickstarterBackers;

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
  engine::Routine ShowBackers(KickstarterBackers backers);
  void FillRowsWithNames(size_t amountOfNamesInRow, std::vector<std::string>& names);
  engine::Routine Show(engine::SequencePlayer& page);

  engine::Ref<engine::SequencePlayer> authorsDirector_, voiceoverAuthorsDirector_, kickstarterBackersDirector_,
      additionalTextDirector_;
  std::vector<engine::Ref<engine::Text>> personsNameRows_;
  engine::Ref<engine::SceneObject> voiceTemplate_;
};

}  // namespace corvantis
