#pragma once
#include <cstdint>

namespace corvantis {

int DeviceMemoryMB();  // 0: unknown

// In bytes.
struct HeapSize {
  int64_t reserved = 0, used = 0;
};
HeapSize CurrentHeapSize();
void GiveMemoryBack();  // to the system, what was freed

}  // namespace corvantis
