#pragma once
#include <functional>
#include <map>
#include <string>

namespace corvantis {

class Conversation;

// By the id of one of the operator's lines: the id of the caller's reaction to it.
using PlannedAnswers = std::map<std::string, std::string>;

// Which call is to ring, and how.
struct CallRequest {
  std::string id;
  std::string firstElementId = "1";
  PlannedAnswers planedAnswered = {};
  bool forceReload = false;  // its files are read anew
  bool planned = true;       // it is one of those that the duty's schedule counts
  bool test = false;         // lines aren't typed, it rings for ever, and the camera stays
  // Called right before the call is loaded; may still change the planned answers.
  std::function<void(PlannedAnswers&)> onStart = {};
  std::function<void(Conversation&)> onLoaded = {};  // right before it rings
};

}  // namespace corvantis
