#pragma once
#include <filesystem>

namespace engine {

// Keeps a folder for one program at a time. The system ends it with the program, also after a crash.
class FolderLock {
 public:
  // Throws std::runtime_error, with a text for the player, where another program holds it.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int file_;  // -1 where nothing can be locked, as in a folder that can't be written
};

}  // namespace engine
