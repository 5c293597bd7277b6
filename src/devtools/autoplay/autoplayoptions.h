#pragma once
#include <span>
#include <string>

#include "calendar/timecontroller.h"
#include "config/enums/dificulty.h"
#include "engine/app/options.h"

namespace corvantis {

// Who sends the squads.
enum class PlayStyle { PLAYER, DISPATCHERS, IDLE };

struct AutoplayOptions {
  bool isCampaign = false;
  std::string city;
  std::string scenario;  // its id, in place of a city
  int duties = 10;       // a campaign or a scenario is played to its end
  Dificulty difficulty = Dificulty::NORMAL;
  PlayStyle style = PlayStyle::PLAYER;
  bool buys = true;         // more than the crews that are missing
  bool reloads = false;     // its own save after each duty
  bool tells = false;       // all that a player reads
  int secondsPerOrder = 0;  // of the game; 0 gives all orders at once, as if the game were paused
  TimeSpeeds speed = TimeSpeeds::FOUR;
  engine::ApplicationOptions application;

  // Throws std::invalid_argument for what it doesn't know.
  static AutoplayOptions Parse(std::span<const char* const> arguments);
  static const char* Help();
};

}  // namespace corvantis
