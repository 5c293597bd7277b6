#include "core/device/devicememory.h"

#include <malloc.h>
#include <unistd.h>

#include <algorithm>

namespace corvantis {

// sysconf gives -1 for what it doesn't know, which becomes 0 pages here. 4194304 pages of 4096
// bytes make 16384 MB.
int DeviceMemoryMB() { return static_cast<int>(std::max(sysconf(_SC_PHYS_PAGES), 0L) * sysconf(_SC_PAGESIZE) >> 20); }

HeapSize CurrentHeapSize() {
  const struct mallinfo2 heap = mallinfo2();
  // Blocks mapped on their own lie outside the arena, so `hblkhd` is added to both figures.
  return {static_cast<int64_t>(heap.arena + heap.hblkhd), static_cast<int64_t>(heap.uordblks + heap.hblkhd)};
}

void GiveMemoryBack() { malloc_trim(0); }

}  // namespace corvantis
