// Which events came, by the names that the test gave them.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"

class EventRecord : public engine::Subscriber {
 public:
  template <class... Arguments>
  void Note(engine::Event<Arguments...>& event, const char* name) {
    event.Add(this, [this, name](Arguments...) { heard.push_back(name); });
  }
  // Those since the last call.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
};
