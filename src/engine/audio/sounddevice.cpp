#include "engine/audio/sounddevice.h"

#include <SDL.h>

#include <string>

#include "engine/audio/mixer.h"
#include "engine/base/log.h"

namespace engine {
namespace {

constexpr int BUFFER = 1024;  // frames: a fiftieth of a second

void Ask(void* mixer, Uint8* samples, int size) {
  static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<int16_t*>(samples), size / sizeof(int16_t)});
}

}  // namespace

SoundDevice::SoundDevice() : mixer_(std::make_unique<Mixer>()) {
  SDL_AudioSpec wanted{};
  wanted.freq = Mixer::RATE;
  wanted.channels = Mixer::CHANNELS;
  wanted.format = AUDIO_S16SYS;
  wanted.samples = BUFFER;
  wanted.callback = Ask;
  wanted.userdata = mixer_.get();
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) id_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!id_) {
    LogWarning(std::string("There is no sound: ") + SDL_GetError());
    mixer_.reset();
  }
  if (id_) SDL_PauseAudioDevice(id_, false);
}

SoundDevice::~SoundDevice() {
  if (id_) SDL_CloseAudioDevice(id_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::SetPaused(bool paused) {
  if (mixer_) mixer_->paused = paused;
}

}  // namespace engine
