// Meanwhile no file of this process can grow beyond so many bytes: the write fails as on a full disk, or the process
// dies in the middle of it.
#pragma once
#include <sys/resource.h>

#include <csignal>

class FileSizeLimit {
 public:
  enum Beyond { FAIL, CRASH };

  FileSizeLimit(rlim_t bytes, Beyond beyond) : handler_(std::signal(SIGXFSZ, beyond == FAIL ? SIG_IGN : SIG_DFL)) {
    const rlimit noCore{};
    if (beyond == CRASH) setrlimit(RLIMIT_CORE, &noCore);
    getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit limit{bytes, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FileSizeLimit() {
    setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, handler_);
  }
  FileSizeLimit(const FileSizeLimit&) = delete;
  FileSizeLimit& operator=(const FileSizeLimit&) = delete;

 private:
  void (*handler_)(int);
  rlimit before_{};
};
