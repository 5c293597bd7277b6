// Records as MessagePack maps with short keys. A record tells its keys once, for reading and writing alike:
//   template <class Keys> void Visit(Keys& keys, OsmPOI& poi) { keys("name", poi.name)("type", poi.type); }
// For source files: MessagePack is slow to compile.
#pragma once
#include <bit>
#include <concepts>
#include <cstring>
#include <memory>
// Its zone pairs malloc and free correctly, which the compiler doesn't see when only one of them is inlined.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmismatched-new-delete"
#include <msgpack.hpp>
#pragma GCC diagnostic pop
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

static_assert(std::endian::native == std::endian::little);

class KeyReader {
 public:
  explicit KeyReader(const msgpack::object& object) {
    if (object.type != msgpack::type::MAP) throw msgpack::type_error();
    map_ = object.via.map;
    for (const msgpack::object_kv& entry : map_)
      if (entry.key.type != msgpack::type::STR) throw msgpack::type_error();
  }

  // Of several entries with the same key the last one counts.
  template <class T>
  KeyReader& operator()(std::string_view key, T& value) {
    const msgpack::object* found = nullptr;
    for (const msgpack::object_kv& entry : map_)
      if (std::string_view(entry.key.via.str.ptr, entry.key.via.str.size) == key) found = &entry.val;
    if (found) Read(*found, value);
    return *this;
  }

 private:
  static void Read(const msgpack::object& from, std::string& text) {
    if (from.is_nil()) return;
    if (from.type != msgpack::type::STR) throw msgpack::type_error();
    text.assign(from.via.str.ptr, from.via.str.size);
  }
  template <class T>
  static void Read(const msgpack::object& from, std::shared_ptr<T>& record) {
    if (from.is_nil()) return;
    KeyReader keys(from);
    record = std::make_shared<T>();
    Visit(keys, *record);
  }
  // Unsigned numbers stand as they are in memory: what goes to the graphics card is only copied.
  template <std::unsigned_integral T>
  static void Read(const msgpack::object& from, std::vector<T>& list) {
    if (from.type != msgpack::type::BIN || from.via.bin.size % sizeof(T)) throw msgpack::type_error();
    list.resize(from.via.bin.size / sizeof(T));
    if (!list.empty()) std::memcpy(list.data(), from.via.bin.ptr, from.via.bin.size);
  }
  template <class T>
  static void Read(const msgpack::object& from, std::vector<T>& list) {
    if (from.is_nil()) return;
    if (from.type != msgpack::type::ARRAY) throw msgpack::type_error();
    list.reserve(from.via.array.size);
    for (const msgpack::object& item : from.via.array) Read(item, list.emplace_back());
  }
  template <class T>
  static void Read(const msgpack::object& from, T& value) {
    from.convert(value);
  }

  msgpack::object_map map_;
};

// Leaves out what a reader takes for granted.
class KeyWriter {
 public:
  explicit KeyWriter(msgpack::sbuffer& out) : out_(out) {}
  ~KeyWriter() {
    msgpack::packer(out_).pack_map(count_);
    out_.write(entries_.data(), entries_.size());
  }

  template <class T>
  KeyWriter& operator()(std::string_view key, const T& value) {
    if (value == T()) return *this;
    msgpack::packer(entries_).pack(key);
    Write(entries_, value);
    ++count_;
    return *this;
  }

 private:
  template <class T>
  static void Write(msgpack::sbuffer& out, const std::shared_ptr<T>& record) {
    KeyWriter keys(out);
    Visit(keys, *record);
  }
  template <std::unsigned_integral T>
  static void Write(msgpack::sbuffer& out, const std::vector<T>& list) {
    const uint32_t size = static_cast<uint32_t>(list.size() * sizeof(T));
    msgpack::packer(out).pack_bin(size);
    msgpack::packer(out).pack_bin_body(reinterpret_cast<const char*>(list.data()), size);
  }
  template <class T>
  static void Write(msgpack::sbuffer& out, const std::vector<T>& list) {
    msgpack::packer(out).pack_array(static_cast<uint32_t>(list.size()));
    for (const T& item : list) Write(out, item);
  }
  template <class T>
  static void Write(msgpack::sbuffer& out, const T& value) {
    msgpack::packer(out).pack(value);
  }

  msgpack::sbuffer& out_;
  msgpack::sbuffer entries_;
  uint32_t count_ = 0;
};

// Walks through the values without keeping any: all that is announced must be there.
class KeyInspector : public msgpack::null_visitor {
 public:
  static constexpr int MAX_NESTING = 64;
  // Far beyond the densest tile. One byte can stand for a value or a record that takes hundreds in memory.
  static constexpr uint64_t MAX_VALUES = 8'000'000, MAX_RECORDS = 500'000;

  bool start_array(uint32_t size) { return Enter(size); }
  bool start_map(uint32_t size) { return ++records_ <= MAX_RECORDS && Enter(size); }
  bool end_array() { return --depth_ >= 0; }
  bool end_map() { return --depth_ >= 0; }

 private:
  bool Enter(uint32_t size) { return ++depth_ <= MAX_NESTING && (values_ += size) <= MAX_VALUES; }

  int depth_ = 0;
  uint64_t values_ = 0, records_ = 0;
};

// Throws std::runtime_error where the bytes are no such record.
template <class T>
std::shared_ptr<T> ReadKeys(std::string_view bytes) {
  KeyInspector inspector;
  size_t end = 0;
  if (!msgpack::parse(bytes.data(), bytes.size(), end, inspector) || end != bytes.size())
    throw std::runtime_error("map data: damaged bytes");
  const auto inPlace = [](msgpack::type::object_type, size_t, void*) { return true; };
  const msgpack::object_handle root = msgpack::unpack(bytes.data(), bytes.size(), inPlace);
  try {
    KeyReader keys(root.get());
    auto record = std::make_shared<T>();
    Visit(keys, *record);
    return record;
  } catch (const msgpack::type_error&) {
    throw std::runtime_error("map data: a value of the wrong type");
  }
}

template <class T>
std::string WriteKeys(const T& record) {
  msgpack::sbuffer out;
  {
    KeyWriter keys(out);
    // Writing changes nothing; the list of keys serves both ways.
    Visit(keys, const_cast<T&>(record));
  }
  return {out.data(), out.size()};
}

}  // namespace corvantis
