#include "engine/app/largepages.h"

#include <malloc.h>
#include <sys/mman.h>

#include <climits>
#include <cstdint>
#include <cstdlib>

namespace engine {

void UseLargePages() {
  constexpr size_t HEAP = size_t{1} << 30, LARGE_PAGE = size_t{1} << 21;
  constexpr int LARGEST_ON_HEAP = 1 << 20;
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_MMAP_THRESHOLD, LARGEST_ON_HEAP);
  // Only addresses are taken here: the heap keeps them when the block is given back.
  mallopt(M_MMAP_MAX, 0);
  void* heap = std::malloc(HEAP);
  mallopt(M_MMAP_MAX, INT_MAX);
  if (!heap) return;
  const uintptr_t start = (reinterpret_cast<uintptr_t>(heap) + LARGE_PAGE - 1) & ~(LARGE_PAGE - 1);
  madvise(reinterpret_cast<void*>(start), HEAP - LARGE_PAGE, MADV_HUGEPAGE);
  std::free(heap);
}

}  // namespace engine
