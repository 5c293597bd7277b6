/*
 * Numbers each text as it is queued, so that a write whose turn comes after a newer text was given
 * does nothing.
 */
#include "engine/jobs/latestfile.h"

#include <utility>

#include "engine/files/file.h"

namespace engine {

void LatestFile::Write(std::filesystem::path file, std::string text, std::function<void(bool)> ended) {
  const auto write = [latest = latest_, number = ++*latest_, file = std::move(file), text = std::move(text)] {
    if (number == *latest) WriteFile(file, text);
  };
  writes_.Add(write, std::move(ended));
}

}  // namespace engine
