#include "engine/audio/clip.h"

#include <SDL_audio.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/base/type.h"
#include "engine/files/file.h"

namespace engine {
namespace {

constexpr int MAX_CHANNELS = 8, MIN_RATE = 1000, MAX_RATE = 384'000;  // what SDL converts

// Samples are decoded while they play: a long sound in memory would take twenty times its file.
class VorbisReader : public ClipReader {
 public:
  explicit VorbisReader(std::shared_ptr<const std::string> bytes) : bytes_(std::move(bytes)) {
    FILE* const memory = fmemopen(const_cast<char*>(bytes_->data()), bytes_->size(), "rb");
    if (memory && ov_open(memory, &file_, nullptr, 0) == 0) return;
    if (memory) std::fclose(memory);
    throw std::invalid_argument("not an OGG Vorbis sound");
  }
  ~VorbisReader() override { ov_clear(&file_); }
  VorbisReader(const VorbisReader&) = delete;
  VorbisReader& operator=(const VorbisReader&) = delete;

  size_t Read(char* samples, size_t size) override {
    long got;
    int section;
    do {
      got = ov_read(&file_, samples, static_cast<int>(size), 0, sizeof(int16_t), 1, &section);
    } while (got == OV_HOLE);
    return std::max(got, 0L);
  }
  void Rewind() override { ov_pcm_seek(&file_, 0); }

  SampleFormat Format() {
    const vorbis_info* info = ov_info(&file_, 0);
    return {AUDIO_S16LSB, info->channels, static_cast<int>(info->rate)};
  }
  double Frames() { return static_cast<double>(ov_pcm_total(&file_, -1)); }

 private:
  std::shared_ptr<const std::string> bytes_;
  OggVorbis_File file_{};
};

struct Samples {
  std::shared_ptr<const Uint8> bytes;
  size_t size;
};

class SampleReader : public ClipReader {
 public:
  explicit SampleReader(Samples samples) : samples_(std::move(samples)) {}
  size_t Read(char* samples, size_t size) override {
    size = std::min(size, samples_.size - at_);
    std::memcpy(samples, samples_.bytes.get() + at_, size);
    at_ += size;
    return size;
  }
  void Rewind() override { at_ = 0; }

 private:
  const Samples samples_;
  size_t at_ = 0;
};

}  // namespace

void Clip::Describe(Members<Clip>& m) { m("name", &Clip::name); }

Clip::Clip(std::string name, SampleFormat format, double frames, Opener open)
    : name(std::move(name)),
      format_(format),
      length_(static_cast<float>(frames / std::max(format.rate, 1))),
      open_(std::move(open)) {
  if (format.channels < 1 || format.channels > MAX_CHANNELS || format.rate < MIN_RATE || format.rate > MAX_RATE)
    throw std::invalid_argument("a sound with " + std::to_string(format.channels) + " channels at " +
                                std::to_string(format.rate) + " Hz");
}

std::shared_ptr<Clip> Clip::Load(const std::filesystem::path& file) { return FromBytes(file.stem(), ReadFile(file)); }

std::shared_ptr<Clip> Clip::FromBytes(std::string name, std::string bytes) {
  if (bytes.starts_with("OggS")) {
    const auto shared = std::make_shared<const std::string>(std::move(bytes));
    VorbisReader reader(shared);
    return std::shared_ptr<Clip>(new Clip(std::move(name), reader.Format(), reader.Frames(),
                                          [=] { return std::make_unique<VorbisReader>(shared); }));
  }
  SDL_AudioSpec spec;
  Uint8* samples = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, &spec, &samples, &size))
    throw std::invalid_argument(SDL_GetError());
  const Samples shared{
      std::shared_ptr<const Uint8>(samples, [](const Uint8* s) { SDL_FreeWAV(const_cast<Uint8*>(s)); }), size};
  const int frameSize = SDL_AUDIO_BITSIZE(spec.format) / 8 * spec.channels;
  return std::shared_ptr<Clip>(new Clip(std::move(name), {spec.format, spec.channels, spec.freq}, size / frameSize,
                                        [=] { return std::make_unique<SampleReader>(shared); }));
}

}  // namespace engine
