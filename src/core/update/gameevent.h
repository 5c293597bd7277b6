// An event that lives as long as the program, while those who listen end with their game:
//   static inline GameEvent<int> MoneyUpdated{"MoneyUpdated"};
// Whoever still does in the menu is reported (core/update/verifyeventhandlers.h).
#pragma once
#include "core/update/verifyeventhandlers.h"
#include "engine/base/event.h"

namespace corvantis {

template <class... Arguments>
class GameEvent : public engine::Event<Arguments...> {
 public:
  explicit GameEvent(std::string_view name) { VerifyEventHandlers::Enrol(*this, name); }
  GameEvent(const GameEvent&) = delete;
  GameEvent& operator=(const GameEvent&) = delete;
};

}  // namespace corvantis
