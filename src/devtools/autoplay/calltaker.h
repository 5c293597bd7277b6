#pragma once
#include "engine/base/chance.h"

namespace corvantis {

class CallWindow;
class ConversationElement;

// Takes the calls as a player with common sense would. It can't read, so what a line's script does stands in for what
// its words tell; it sees no further than the caller's reply, and now and then it picks at random.
class CallTaker {
 public:
  explicit CallTaker(CallWindow& line);

  // Each frame. Picks up at once.
  void AnswerCalls();

 private:
  float Appeal(const ConversationElement& answer);

  CallWindow& line_;
  engine::SeededRandom whims_;
};

}  // namespace corvantis
