/*
 * Keeps values by key in a map and stores them as one JSON object. The constructor loads the file,
 * the setters change the map and mark it as changed, and Save, called directly or by the
 * destructor, writes the whole map if it is marked. A file that can't be understood is moved aside
 * first, so that the next write doesn't replace it.
 */
#include "engine/files/preferences.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <utility>

#include "engine/base/guarded.h"
#include "engine/files/file.h"

namespace engine {
namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer, rapidjson::UTF8<>, rapidjson::UTF8<>, rapidjson::CrtAllocator,
                                 rapidjson::kWriteNanAndInfFlag>;

void Write(Writer& writer, int value) { writer.Int(value); }
// A whole fraction is written as 2.0, not 2, and so comes back as a float.
void Write(Writer& writer, float value) { writer.Double(value); }
void Write(Writer& writer, const std::string& value) { writer.String(value.c_str(), value.size()); }

}  // namespace

Preferences::Preferences(std::filesystem::path file) : file_(std::move(file)) {
  // A missing file is the usual first run, not a failure.
  if (std::error_code outOfReach; !std::filesystem::exists(file_, outOfReach)) return;
  try {
    Load();
  } catch (const std::exception& failure) {
    LogException(failure);
    Guarded([&] { SetAside(file_); });
  }
}

Preferences::~Preferences() {
  // An exception that left a destructor would end the program.
  Guarded([&] { Save(); });
}

void Preferences::Load() {
  rapidjson::Document document;
  const std::string text = ReadFile(file_);
  // The iterative parser keeps deeply nested input off the call stack.
  document.Parse<rapidjson::kParseNanAndInfFlag | rapidjson::kParseIterativeFlag>(text.data(), text.size());
  if (document.HasParseError() || !document.IsObject()) {
    SetAside(file_);
    return;
  }
  for (const auto& [name, value] : document.GetObject()) {
    const std::string key(name.GetString(), name.GetStringLength());
    // Asked first, since IsNumber holds for whole numbers, too. One beyond the range of int, such
    // as 3000000000, becomes a float.
    if (value.IsInt())
      values_[key] = value.GetInt();
    else if (value.IsNumber())
      values_[key] = static_cast<float>(value.GetDouble());
    else if (value.IsString())
      values_[key] = std::string(value.GetString(), value.GetStringLength());
  }
}

void Preferences::Save() {
  if (!changed_) return;
  rapidjson::StringBuffer text;
  Writer writer(text);
  writer.StartObject();
  for (const auto& [key, value] : values_) {
    writer.Key(key.c_str(), key.size());
    std::visit([&](const auto& known) { Write(writer, known); }, value);
  }
  writer.EndObject();
  WriteFile(file_, {text.GetString(), text.GetSize()});
  // Comes after the write: if that throws, the mark stays and a later Save tries again.
  changed_ = false;
}

template <class T>
T Preferences::Get(std::string_view key, T otherwise) const {
  const auto found = values_.find(key);
  if (found == values_.end()) return otherwise;
  // Kinds aren't converted: a key set to the int 5 gives GetFloat its fallback.
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : otherwise;
}

void Preferences::Set(std::string_view key, Value value) {
  // A new key starts as the int 0, so setting it to 0 would look like no change; that is why
  // "added" counts as well.
  const auto [here, added] = values_.try_emplace(std::string(key));
  changed_ |= added || here->second != value;
  here->second = std::move(value);
}

int Preferences::GetInt(std::string_view key, int otherwise) const { return Get(key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) const { return Get(key, otherwise); }
std::string Preferences::GetText(std::string_view key, std::string otherwise) const {
  return Get(key, std::move(otherwise));
}

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

}  // namespace engine
