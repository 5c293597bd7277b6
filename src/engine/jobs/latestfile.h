// A file that is written again and again while the game runs. Nobody waits for the disk, and of texts that come faster
// than it takes them only the latest is written.
#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/jobs/jobqueue.h"

namespace engine {

class LatestFile {
 public:
  // Returns at once. A failure is logged, and `ended` hears of it on the main thread.
  void Write(std::filesystem::path file, std::string text, std::function<void(bool written)> ended = {});
  // Returns when what was given is on the disk: before the file is read again.
  void Finish() { writes_.Finish(); }

 private:
  JobQueue writes_;
  std::shared_ptr<std::atomic<unsigned>> latest_ = std::make_shared<std::atomic<unsigned>>(0);  // texts are numbered
};

}  // namespace engine
