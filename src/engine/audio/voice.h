// One clip that is heard. The main thread steers it by its fields, the device's thread does the rest.
#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/audio/clip.h"

struct _SDL_AudioStream;

namespace engine {

class Voice {
 public:
  std::atomic<float> volume = 1, pitch = 1;
  std::atomic<bool> loop = false, paused = false, stopped = false;

  explicit Voice(const Clip& clip, double delay = 0);
  ~Voice();

  // Adds what comes next to the samples; false once it has ended. Held, it waits as if it were paused.
  bool Mix(std::span<int16_t> samples, bool held);

 private:
  void AimAt(float volume);
  void Convert(float pitch);
  void Fill(int bytes);
  void Add(std::span<int16_t> samples);

  const SampleFormat format_;
  const std::unique_ptr<ClipReader> reader_;
  size_t delay_;                           // samples of silence still to come
  _SDL_AudioStream* converter_ = nullptr;  // to the mixer's format, at the speed of the pitch
  float convertedPitch_ = 0;
  bool read_ = false;  // to its end
  // The volume that is heard, on its way to another one: a jump would click.
  float level_ = -1, aim_ = -1, step_ = 0;
  std::vector<int16_t> converted_;
};

}  // namespace engine
