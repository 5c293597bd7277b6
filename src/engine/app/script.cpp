/*
 * Feeds lines from a queue to the console until one of them sets a wait. A file fills the queue in
 * the constructor; standard input has a thread that adds lines under the mutex. Commands call Wait
 * or WaitFor while Continue is running them, and Continue then stops before the next line.
 */
#include "engine/app/script.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <stdexcept>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/console/console.h"

namespace engine {

Script::Script(const std::string& source) {
  if (source != "-") {
    std::ifstream file(source);
    if (!file || std::filesystem::is_directory(source))
      throw std::runtime_error("The commands in " + source + " can't be read");
    for (std::string line; std::getline(file, line);) lines_->lines.push_back(line);
    lines_->ended = true;
    return;
  }
  std::thread([lines = lines_] {
    for (std::string line; std::getline(std::cin, line);) {
      const std::lock_guard lock(lines->mutex);
      lines->lines.push_back(line);
      lines->came.notify_one();
    }
    const std::lock_guard lock(lines->mutex);
    lines->ended = true;
    lines->came.notify_one();
  }).detach();
}

// A run that draws learns from its events that it is to end, and would never look at them while it waits.
std::optional<std::string> Script::NextLine(bool mayBlock) {
  constexpr std::chrono::milliseconds BETWEEN_LOOKS{50};
  std::unique_lock lock(lines_->mutex);
  const auto hasNews = [&] { return lines_->ended || !lines_->lines.empty(); };
  if (mayBlock)
    while (!lines_->came.wait_for(lock, BETWEEN_LOOKS, hasNews) && !SDL_QuitRequested()) continue;
  if (lines_->lines.empty()) {
    // An empty queue alone doesn't end the script, since standard input may still bring lines.
    over_ = lines_->ended;
    return std::nullopt;
  }
  std::string line = std::move(lines_->lines.front());
  lines_->lines.pop_front();
  return line;
}

void Script::Continue(Console& console, bool mayBlock) {
  // A command that fails marks the script as failed, but the ones after it still run.
  while (!over_ && !IsWaiting())
    if (const auto line = NextLine(mayBlock))
      failed_ |= !console.Run(lastCommand_ = *line);
    else
      return;
}

// At time 10, Wait(5) and then Wait(2) leave the end at 15.
void Script::Wait(double seconds) { waitUntil_ = std::max(waitUntil_, TheClock().Time() + seconds); }

void Script::WaitFor(std::function<bool()> condition, double seconds, std::string what) {
  awaited_ = std::move(condition);
  awaitedName_ = std::move(what);
  Wait(seconds);
}

bool Script::IsWaiting() {
  // Asked before the time is looked at, so a condition that holds at the last moment still counts.
  if (awaited_ && awaited_()) awaited_ = nullptr, waitUntil_ = 0;
  if (TheClock().Time() < waitUntil_) return true;
  if (!awaited_) return false;
  LogError("Waited in vain for " + awaitedName_);
  failed_ = over_ = true;
  // Continue has already looked at over_ when it calls this, so it takes the true to keep it from
  // running one more line.
  return true;
}

}  // namespace engine
