// Numbers for the states of what is drawn from: no two states share one, be it of one thing or of two.
#pragma once
#include <atomic>
#include <cstdint>

namespace engine {

inline uint64_t NewRevision() {
  static std::atomic<uint64_t> last = 0;
  return ++last;
}

}  // namespace engine
