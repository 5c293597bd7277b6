// A sound that can be played: WAV or OGG Vorbis. Its length is known without a sound device.
#pragma once
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace engine {

template <class T>
class Members;

// How the samples of a clip are stored; the type is SDL's.
struct SampleFormat {
  uint16_t type;
  int channels;
  int rate;
};

// Hands out the samples of one clip from start to end.
class ClipReader {
 public:
  virtual ~ClipReader() = default;
  // How many bytes were read; 0 at the end.
  virtual size_t Read(char* samples, size_t size) = 0;
  virtual void Rewind() = 0;
};

class Clip {
 public:
  static constexpr const char* typeName = "Clip";
  static void Describe(Members<Clip>& members);

  // Both may run on a worker, and throw where there is no sound that can be played.
  static std::shared_ptr<Clip> Load(const std::filesystem::path& file);
  static std::shared_ptr<Clip> FromBytes(std::string name, std::string bytes);

  std::string name;

  float Length() const { return length_; }  // seconds
  const SampleFormat& Format() const { return format_; }
  // Each reader stands for itself and may outlive the clip.
  std::unique_ptr<ClipReader> Open() const { return open_(); }

 private:
  using Opener = std::function<std::unique_ptr<ClipReader>()>;
  Clip(std::string name, SampleFormat format, double frames, Opener open);

  SampleFormat format_;
  float length_;
  Opener open_;
};

}  // namespace engine
