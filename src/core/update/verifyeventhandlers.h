// Finds what has outlived its game: in the menu nobody may listen to a game's events any more.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"

namespace corvantis {

class VerifyEventHandlers {
 public:
  // What every GameEvent does as the program starts.
  static void Enrol(const engine::EventHandlers& event, std::string_view eventName);
  static void VerifyGameEvents();

  // Logs an error for each subscriber.
  template <class Event>
  static void VerifyUnhooked(const Event& event, std::string_view eventName) {
    Report(event.Subscribers(), eventName);
  }
  // These may stay.
  template <class Event>
  static void VerifyUnhookedWithExpectedObjects(Event event, std::string_view eventName,
                                                std::initializer_list<const engine::Subscriber*> expected) {
    for (const engine::Subscriber* subscriber : expected) event.RemoveAll(subscriber);
    VerifyUnhooked(event, eventName);
  }
  // Or those of exactly these types.
  template <class Event>
  static void VerifyUnhookedWithExcpectedTypes(
      const Event& event, std::string_view eventName,
      std::initializer_list<std::reference_wrapper<const std::type_info>> expected) {
    std::vector<std::string> subscribers = event.Subscribers();
    for (const std::type_info& type : expected) std::erase(subscribers, engine::ReadableName(type));
    Report(subscribers, eventName);
  }

 private:
  static void Report(const std::vector<std::string>& subscribers, std::string_view eventName);
};

}  // namespace corvantis
