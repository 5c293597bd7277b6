// What the command line asks for. The script "play" lists it, so that nobody has to build the game for that.
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>

#include "engine/base/math.h"

namespace engine {

struct ApplicationOptions {
  bool headless = false;
  std::filesystem::path screenshot;  // draws off-screen and writes the last frame here
  Vector2Int size{1600, 900};
  float scale = 1;      // of the interface
  int64_t frames = -1;  // ends after so many; -1: goes on
  double step = 0;      // seconds each frame counts; 0: real time, or a sixtieth where nobody watches
  std::optional<uint64_t> seed;
  std::filesystem::path userData, data;  // instead of the usual folders
  std::string run;                       // a file of console commands; "-": standard input
  bool version = false;

  // Nobody watches: frames follow each other as fast as they can.
  bool IsUnwatched() const { return headless || !screenshot.empty(); }

  // Throws std::invalid_argument for what it doesn't know.
  static ApplicationOptions Parse(std::span<const char* const> arguments);
};

}  // namespace engine
