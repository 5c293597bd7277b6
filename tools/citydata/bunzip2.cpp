/*
 * Unpacks bzip2 files for the osmium library, however many streams lie one after another in them.
 * The library calls the factory that is registered here and then reads blocks of text until one
 * comes back empty. Input, output position and the open stream live on between the calls, so a
 * block may end in the middle of a stream.
 */
#include "citydata/bunzip2.h"

#include <bzlib.h>
#include <unistd.h>

#include <osmium/io/compression.hpp>
#include <stdexcept>
#include <vector>

namespace citydata {
namespace {

class Bunzip2 : public osmium::io::Decompressor {
 public:
  explicit Bunzip2(int file) : file_(file), packed_(input_buffer_size) {}
  ~Bunzip2() override { Bunzip2::close(); }

  // Empty at the end of the file only.
  std::string read() override {
    std::string text(input_buffer_size, '\0');
    stream_.next_out = text.data();
    stream_.avail_out = static_cast<unsigned>(text.size());
    while (stream_.avail_out > 0 && (ReadOn() || isOpen_)) Unpack();
    // Cuts off what was not filled; at the end of the file nothing may be left.
    text.resize(text.size() - stream_.avail_out);
    return text;
  }

  void close() override {
    EndStream();
    if (file_ >= 0) ::close(file_);
    file_ = -1;
  }

 private:
  bool ReadOn() {
    if (stream_.avail_in > 0) return true;
    const ssize_t count = ::read(file_, packed_.data(), packed_.size());
    if (count < 0) throw std::runtime_error("the file can't be read");
    stream_.next_in = packed_.data();
    stream_.avail_in = static_cast<unsigned>(count);
    return count > 0;
  }

  void Unpack() {
    // Starting a stream leaves the unread input in place, so the next stream goes on right behind
    // the last.
    if (!isOpen_ && BZ2_bzDecompressInit(&stream_, 0, 0) != BZ_OK) throw std::bad_alloc();
    isOpen_ = true;
    const unsigned packed = stream_.avail_in, room = stream_.avail_out;
    const int result = BZ2_bzDecompress(&stream_);
    if (result == BZ_STREAM_END) return EndStream();
    if (result != BZ_OK) throw std::runtime_error("the packed data are damaged");
    // Without input the library may still hold text to give out; only when neither moves is the
    // stream cut short.
    if (packed == 0 && room == stream_.avail_out) throw std::runtime_error("the end of the file is missing");
  }

  void EndStream() {
    if (isOpen_) BZ2_bzDecompressEnd(&stream_);
    isOpen_ = false;
  }

  int file_;
  std::vector<char> packed_;
  bz_stream stream_{};
  bool isOpen_ = false;
};

}  // namespace

void RegisterBunzip2() {
  osmium::io::CompressionFactory::instance().register_compression(
      osmium::io::file_compression::bzip2,
      [](int, osmium::io::fsync) -> osmium::io::Compressor* { throw std::logic_error("nothing is packed here"); },
      [](int file) -> osmium::io::Decompressor* { return new Bunzip2(file); },
      [](const char*, size_t) -> osmium::io::Decompressor* { throw std::logic_error("only files are unpacked"); });
}

}  // namespace citydata
