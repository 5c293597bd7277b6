/*
 * Turns the bytes of a sound file into a Clip, which has a format, a length and a function that
 * opens a reader. Bytes that begin with OggS stay packed, and each reader decodes them for itself;
 * others go to SDL as WAV and are unpacked once, for all readers to share. Clip and readers hold
 * this data through shared pointers, so it lasts as long as one of them needs it. With it goes its
 * Claim on the memory that all sounds have in common.
 */
#include "engine/audio/clip.h"

#include <SDL_audio.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/audio/codebooks.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/files/file.h"

namespace engine {
namespace {

constexpr int MAX_CHANNELS = 8, MIN_RATE = 1000, MAX_RATE = 384'000;  // what SDL converts
constexpr size_t LARGEST_SOUND = 32 << 20;     // bytes of a file; two minutes of speech without compression take 23 MB
constexpr size_t MOST_HELD = 512 << 20;        // bytes of all sounds in memory
constexpr size_t MOST_UNPACKED_FROM_BYTE = 4;  // of the WAV formats that SDL reads

// The memory that a sound takes. It is claimed before it is used, since a small archive may bring hours of silence.
class Claim {
 public:
  explicit Claim(size_t bytes) : bytes_(bytes) {
    // Adds first and checks the sum afterwards, so that two threads can't both slip under the
    // limit. A refused claim is taken back by hand, since the destructor doesn't run when the
    // constructor throws.
    if ((held_ += bytes) <= MOST_HELD) return;
    held_ -= bytes;
    throw std::invalid_argument("all sounds together would take more than " + std::to_string(MOST_HELD >> 20) + " MB");
  }
  ~Claim() { held_ -= bytes_; }
  Claim(const Claim&) = delete;
  Claim& operator=(const Claim&) = delete;

  void ShrinkTo(size_t bytes) {
    // A claim never grows here: 400 bytes shrunk to 100 give back 300, but shrunk to 500 they stay
    // 400.
    const size_t claimed = std::exchange(bytes_, std::min(bytes, bytes_));
    held_ -= claimed - bytes_;
  }

 private:
  static inline std::atomic<size_t> held_ = 0;
  size_t bytes_;
};

// What all readers of an OGG Vorbis sound share.
struct VorbisFile {
  // The claim measures the member, which is filled by then because it is declared before it; the
  // parameter has already been moved from.
  VorbisFile(std::string name, std::string bytes)
      : name(std::move(name)), bytes(std::move(bytes)), claim(this->bytes.size()) {}

  std::string name, bytes;
  Claim claim;
  std::atomic<bool> isDamaged = false;
};

// Samples are decoded while they play: a long sound in memory would take twenty times its file.
class VorbisReader : public ClipReader {
 public:
  explicit VorbisReader(std::shared_ptr<VorbisFile> file) : file_(std::move(file)) {
    // The stream reads the shared bytes in place, without a copy, so file_ must live as long as
    // the decoder.
    FILE* const memory = fmemopen(file_->bytes.data(), file_->bytes.size(), "rb");
    if (memory && ov_open(memory, &decoder_, nullptr, 0) == 0) return;
    // The decoder owns the stream only once ov_open has succeeded; until then it has to be closed
    // here.
    if (memory) std::fclose(memory);
    throw std::invalid_argument("not an OGG Vorbis sound");
  }
  ~VorbisReader() override { ov_clear(&decoder_); }
  VorbisReader(const VorbisReader&) = delete;
  VorbisReader& operator=(const VorbisReader&) = delete;

  size_t Read(char* samples, size_t size) override {
    if (file_->isDamaged) return 0;
    long got;
    int section;
    // OV_HOLE reports a gap after which decoding can go on, so it doesn't count as damage.
    do {
      // Little-endian, two bytes a sample and signed: this must match the AUDIO_S16LSB that Format
      // reports.
      got = ov_read(&decoder_, samples, static_cast<int>(size), 0, sizeof(int16_t), 1, &section);
    } while (got == OV_HOLE);
    return Succeeds(got) ? got : 0;
  }
  void Rewind() override {
    if (!file_->isDamaged) Succeeds(ov_pcm_seek(&decoder_, 0));
  }

  SampleFormat Format() {
    const vorbis_info* info = ov_info(&decoder_, 0);
    return {AUDIO_S16LSB, info->channels, static_cast<int>(info->rate)};
  }
  double Frames() { return static_cast<double>(ov_pcm_total(&decoder_, -1)); }

 private:
  // After a failure the decoder is in no state to go on.
  bool Succeeds(long result) {
    // The exchange lets one reader alone log the damage, and the shared flag silences the others
    // too.
    if (result < 0 && !file_->isDamaged.exchange(true)) LogError(file_->name + " is damaged, and silent from now on");
    return result >= 0;
  }

  std::shared_ptr<VorbisFile> file_;
  OggVorbis_File decoder_{};
};

struct Samples {
  explicit Samples(size_t claimed) : claim(claimed) {}
  // Also runs where loading failed and bytes is still null, which SDL_FreeWAV accepts.
  ~Samples() { SDL_FreeWAV(bytes); }

  Claim claim;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
};

class SampleReader : public ClipReader {
 public:
  explicit SampleReader(std::shared_ptr<const Samples> samples) : samples_(std::move(samples)) {}
  size_t Read(char* samples, size_t size) override {
    // At the end nothing is left and this becomes 0, until Rewind.
    size = std::min(size, samples_->size - at_);
    std::memcpy(samples, samples_->bytes + at_, size);
    at_ += size;
    return size;
  }
  void Rewind() override { at_ = 0; }

 private:
  const std::shared_ptr<const Samples> samples_;
  size_t at_ = 0;
};

}  // namespace

void Clip::Describe(Members<Clip>& m) { m("name", &Clip::name); }

// The length is worked out before the body checks the rate, hence the division by at least 1.
// 88200 frames at 44100 Hz make 2 seconds.
Clip::Clip(std::string name, SampleFormat format, double frames, Opener open)
    : name(std::move(name)),
      format_(format),
      length_(static_cast<float>(frames / std::max(format.rate, 1))),
      open_(std::move(open)) {
  if (format.channels < 1 || format.channels > MAX_CHANNELS || format.rate < MIN_RATE || format.rate > MAX_RATE)
    throw std::invalid_argument("a sound with " + std::to_string(format.channels) + " channels at " +
                                std::to_string(format.rate) + " Hz");
}

std::shared_ptr<Clip> Clip::Load(const std::filesystem::path& file) try {
  // The whole path serves as the name at first, so that a message about damage can tell it; the
  // clip then gets the short one, as door for sounds/door.ogg.
  const std::shared_ptr<Clip> clip = FromBytes(file, ReadFile(file, LARGEST_SOUND));
  clip->name = file.stem();
  return clip;
} catch (const std::invalid_argument& failure) {
  throw std::invalid_argument(file.string() + ": " + failure.what());
}

std::shared_ptr<Clip> Clip::FromBytes(std::string name, std::string bytes) {
  if (bytes.starts_with("OggS")) {
    CheckCodebooks(bytes);
    const auto file = std::make_shared<VorbisFile>(name, std::move(bytes));
    // Opened here for the format and the length, and so that a file the decoder can't open is
    // refused on loading rather than on playing.
    VorbisReader reader(file);
    return std::shared_ptr<Clip>(new Clip(std::move(name), reader.Format(), reader.Frames(),
                                          [=] { return std::make_unique<VorbisReader>(file); }));
  }
  // Claims the most that may come out before SDL unpacks it: a file of 1 MB claims 4 MB, and keeps
  // 2 if that is what it takes.
  const auto samples = std::make_shared<Samples>(MOST_UNPACKED_FROM_BYTE * bytes.size());
  SDL_AudioSpec spec;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, &spec, &samples->bytes,
                      &samples->size))
    throw std::invalid_argument(SDL_GetError());
  samples->claim.ShrinkTo(samples->size);
  // A frame is one sample for each channel: 16 bits and 2 channels make 4 bytes, so 176400 bytes
  // hold 44100 frames.
  const int frameSize = SDL_AUDIO_BITSIZE(spec.format) / 8 * spec.channels;
  return std::shared_ptr<Clip>(new Clip(std::move(name), {spec.format, spec.channels, spec.freq},
                                        samples->size / frameSize,
                                        [=] { return std::make_unique<SampleReader>(samples); }));
}

}  // namespace engine
