#include "engine/audio/voice.h"

#include <SDL_audio.h>

#include <algorithm>
#include <cstring>

#include "engine/audio/mixer.h"
#include "engine/base/math.h"

namespace engine {

Voice::Voice(const Clip& clip, double delay)
    : format_(clip.Format()),
      reader_(clip.Open()),
      delay_(static_cast<size_t>(std::max(delay, 0.0) * Mixer::RATE) * Mixer::CHANNELS) {}

Voice::~Voice() { SDL_FreeAudioStream(converter_); }

bool Voice::Mix(std::span<int16_t> samples) {
  if (stopped) return false;
  if (paused) return true;
  const size_t silent = std::min(delay_, samples.size());
  delay_ -= silent;
  samples = samples.subspan(silent);
  if (samples.empty()) return true;

  if (pitch != convertedPitch_) Convert(pitch);
  const int size = static_cast<int>(samples.size_bytes());
  Fill(size);
  converted_.resize(samples.size());
  const int got = SDL_AudioStreamGet(converter_, converted_.data(), size);
  if (got <= 0) return false;
  SDL_MixAudioFormat(reinterpret_cast<Uint8*>(samples.data()), reinterpret_cast<const Uint8*>(converted_.data()),
                     AUDIO_S16SYS, got, RoundToInt(Clamp01(volume) * SDL_MIX_MAXVOLUME));
  return true;
}

void Voice::Convert(float pitch) {
  constexpr float SLOWEST = 0.01f, FASTEST = 100;
  const int rate = RoundToInt(static_cast<float>(format_.rate) * std::clamp(pitch, SLOWEST, FASTEST));
  SDL_FreeAudioStream(converter_);
  converter_ = SDL_NewAudioStream(format_.type, format_.channels, rate, AUDIO_S16SYS, Mixer::CHANNELS, Mixer::RATE);
  convertedPitch_ = pitch;
}

void Voice::Fill(int bytes) {
  char block[4096];
  const size_t frameSize = SDL_AUDIO_BITSIZE(format_.type) / 8 * format_.channels;
  const size_t whole = sizeof block / frameSize * frameSize;
  while (!read_ && SDL_AudioStreamAvailable(converter_) < bytes) {
    size_t got = reader_->Read(block, whole);
    if (!got && loop) {
      reader_->Rewind();
      got = reader_->Read(block, whole);
    }
    read_ = !got;
    if (read_) {
      // Silence pushes the last samples out of the converter.
      std::memset(block, format_.type == AUDIO_U8 ? 0x80 : 0, whole);
      got = whole;
    }
    if (SDL_AudioStreamPut(converter_, block, static_cast<int>(got)) != 0) read_ = true;
  }
}

}  // namespace engine
