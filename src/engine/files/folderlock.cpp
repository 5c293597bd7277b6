/*
 * Holds an flock on "running.lock" from construction until the destructor closes the file, which
 * releases it.
 */
#include "engine/files/folderlock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder)
    : file_(open((folder / "running.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666)) {
  // Only a lock held elsewhere is refused; other failures to open or lock are let pass.
  if (file_ < 0 || flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  // A constructor that throws gets no destructor call.
  close(file_);
  throw std::runtime_error("The game is running already. A second one would overwrite its saved games in " +
                           folder.string() + "; --user-data chooses another folder.");
}

FolderLock::~FolderLock() {
  if (file_ >= 0) close(file_);
}

}  // namespace engine
