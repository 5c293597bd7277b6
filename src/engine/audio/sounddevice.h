// The loudspeakers. Where there are none, the log says so and the game goes on in silence.
#pragma once
#include <cstdint>
#include <memory>

namespace engine {

class Mixer;

class SoundDevice {
 public:
  SoundDevice();
  ~SoundDevice();
  SoundDevice(const SoundDevice&) = delete;
  SoundDevice& operator=(const SoundDevice&) = delete;

  // Once a frame: when the system's sound server has restarted, the game is heard again.
  void Update();
  // While the application stands still.
  void SetPaused(bool paused);

 private:
  void Open();

  uint32_t id_ = 0;
  double lastOpening_ = 0;
  std::unique_ptr<Mixer> mixer_;
};

}  // namespace engine
