// Adds up the voices that are heard. The sound device asks it for samples, on a thread of its own.
#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

class Voice;

class Mixer {
 public:
  static constexpr int RATE = 48000, CHANNELS = 2;

  Mixer();
  ~Mixer();
  Mixer(const Mixer&) = delete;
  Mixer& operator=(const Mixer&) = delete;
  static Mixer* Current();  // null where nothing is heard

  std::atomic<bool> paused = false;  // all of them wait

  void Add(std::shared_ptr<Voice> voice);
  // Left and right in turn.
  void Mix(std::span<int16_t> samples);

 private:
  std::mutex mutex_;
  std::vector<std::shared_ptr<Voice>> voices_;
  Mixer* previous_;
};

}  // namespace engine
