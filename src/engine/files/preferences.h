// Small values that outlive a run: whole numbers, fractions and texts by key.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class Preferences {
 public:
  // Reads the file; one that can't be read is set aside.
  explicit Preferences(std::filesystem::path file);
  // Writes what has changed.
  ~Preferences();
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  // The value given here where the key has none of this kind.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetText(std::string_view key, std::string otherwise = {}) const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string value);

  // Writes the file if anything has changed; throws when that fails.
  void Save();

 private:
  using Value = std::variant<int, float, std::string>;
  template <class T>
  T Get(std::string_view key, T otherwise) const;
  void Set(std::string_view key, Value value);
  void Load();

  std::filesystem::path file_;
  std::map<std::string, Value, std::less<>> values_;
  bool changed_ = false;
};

}  // namespace engine
