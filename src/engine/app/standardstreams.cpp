/*
 * Opens /dev/null until it gets a number above 2, since each open takes the lowest free one.
 */
#include "engine/app/standardstreams.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>

namespace engine {

void SecureStandardStreams() {
  std::signal(SIGPIPE, SIG_IGN);
  int lowestFree = 0;
  while (lowestFree >= 0 && lowestFree <= STDERR_FILENO) lowestFree = open("/dev/null", O_RDWR);
  if (lowestFree >= 0) close(lowestFree);
}

}  // namespace engine
