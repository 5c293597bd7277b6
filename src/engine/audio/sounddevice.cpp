#include "engine/audio/sounddevice.h"

#include <SDL.h>

#include <string>

#include "engine/audio/mixer.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace engine {
namespace {

constexpr int BUFFER = 1024;  // frames: a fiftieth of a second

void Ask(void* mixer, Uint8* samples, int size) {
  static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<int16_t*>(samples), size / sizeof(int16_t)});
}

}  // namespace

SoundDevice::SoundDevice() : mixer_(std::make_unique<Mixer>()) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) Open();
  if (id_) return;
  LogWarning(std::string("There is no sound: ") + SDL_GetError());
  mixer_.reset();
}

void SoundDevice::Open() {
  lastOpening_ = TheClock().Time();
  SDL_AudioSpec wanted{};
  wanted.freq = Mixer::RATE;
  wanted.channels = Mixer::CHANNELS;
  wanted.format = AUDIO_S16SYS;
  wanted.samples = BUFFER;
  wanted.callback = Ask;
  wanted.userdata = mixer_.get();
  id_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (id_) SDL_PauseAudioDevice(id_, false);
}

void SoundDevice::Update() {
  constexpr double BETWEEN_OPENINGS = 2;  // seconds; the server needs a moment
  const bool isLost = mixer_ && SDL_GetAudioDeviceStatus(id_) == SDL_AUDIO_STOPPED;
  if (!isLost || TheClock().Time() < lastOpening_ + BETWEEN_OPENINGS) return;
  if (id_) SDL_CloseAudioDevice(id_);
  Open();
}

SoundDevice::~SoundDevice() {
  if (id_) SDL_CloseAudioDevice(id_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::SetPaused(bool paused) {
  if (mixer_) mixer_->paused = paused;
}

}  // namespace engine
