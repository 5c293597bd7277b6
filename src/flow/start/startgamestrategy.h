// How a playthrough comes into being. Whatever a strategy throws ends in the menu, with a message.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "level/mailtosend.h"

namespace corvantis {

class StoryModule;

class StartGameStrategy {
 public:
  virtual ~StartGameStrategy() = default;

  bool waitsForPlayer = true;  // for Start on the loading screen
  bool isReloading = false;    // the same game with more districts: the loading screen says so

  // In the new game scene: installs the level in the game manager. Its districts are loaded next.
  virtual void InitializeManagement() = 0;
  // The city and the screens stand; management begins next.
  virtual void MapLoaded() {}
  // Of the text that tells the player of a failure.
  virtual const char* FailureKey() const { return "text.descriptions.cityUnreadable"; }

 protected:
  // From a file below the data folder; none for an empty path.
  static std::vector<std::shared_ptr<StoryModule>> ReadStory(const std::string& path);
  // Nothing for an empty id, or in a game without a story.
  static void StartStoryModule(const std::string& id);
  static void SendWelcomeMail(const OptionalMail& mail);
};

}  // namespace corvantis
