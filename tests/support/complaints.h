#pragma once
#include <algorithm>
#include <string_view>

#include "engine/base/log.h"

// A warning or an error, unless it is one that sound content brings in every game.
inline bool IsComplaint(const engine::LogMessage& message) {
  constexpr std::string_view USUAL[] = {"blocks road, but road is not assigned"};
  return message.level > engine::LogLevel::INFO && std::ranges::none_of(USUAL, [&](std::string_view usual) {
           return message.text.find(usual) != message.text.npos;
         });
}
