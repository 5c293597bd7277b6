// Console commands from a file or from standard input, run line by line. Time passes only while the script
// waits, so that it plays the same each time.
#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

namespace engine {

class Console;

class Script {
 public:
  // "-" is standard input. Throws std::runtime_error for a file that can't be read.
  explicit Script(const std::string& source);

  // Runs commands up to the next wait. Unwatched runs wait for input; a game with a window goes on meanwhile.
  void Continue(Console& console, bool mayBlock);
  void Wait(double seconds);  // at least: a longer wait goes on
  // Where it hasn't come after so many seconds, the script fails and ends.
  void WaitFor(std::function<bool()> condition, double seconds, std::string what);
  void End() { over_ = true; }

  const std::string& LastCommand() const { return lastCommand_; }
  bool IsOver() const { return over_; }
  bool HasFailed() const { return failed_; }

 private:
  // Shared with the thread that reads, which may outlive the script: reading can't be interrupted.
  struct Lines {
    std::mutex mutex;
    std::condition_variable came;
    std::deque<std::string> lines;
    bool ended = false;
  };
  std::optional<std::string> NextLine(bool mayBlock);
  bool IsWaiting();

  std::shared_ptr<Lines> lines_ = std::make_shared<Lines>();
  double waitUntil_ = 0;
  std::function<bool()> awaited_;
  std::string awaitedName_, lastCommand_;
  bool over_ = false, failed_ = false;
};

}  // namespace engine
