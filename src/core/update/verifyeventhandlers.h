// Finds what has outlived its game: in the menu nobody may listen to a game's events any more.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

class VerifyEventHandlers {
 public:
  // Logs an error for each subscriber.
  template <class Event>
  static void VerifyUnhooked(const Event& event, std::string_view eventName) {
    Report(event.Subscribers(), eventName);
  }

 private:
  static void Report(const std::vector<std::string>& subscribers, std::string_view eventName);
};

}  // namespace corvantis
