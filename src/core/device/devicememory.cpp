#include "core/device/devicememory.h"

#include <unistd.h>

#include <algorithm>

namespace corvantis {

int DeviceMemoryMB() { return static_cast<int>(std::max(sysconf(_SC_PHYS_PAGES), 0L) * sysconf(_SC_PAGESIZE) >> 20); }

}  // namespace corvantis
