// The one place where the game turns objects into text and back. Files are replaced whole or not at all.
#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/json.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"

namespace corvantis {

class Serializer {
 public:
  // Object graphs, for all that must keep its structure: saved games, progress, mod settings. What can't be written is
  // logged and leaves the file as it is; a file that can't be written throws.
  template <class T>
  static void SaveObjectGraph(const std::filesystem::path& path, const T& data) {
    if (const auto text = TextForFile(path, data)) engine::WriteFile(path, *text);
  }
  // For who writes the file later: its text, or none where it must be left as it is.
  template <class T>
  static std::optional<std::string> TextForFile(const std::filesystem::path& path, const T& data,
                                                engine::JsonLayout layout = engine::JsonLayout::INDENTED) {
    return TextForFile(path, engine::TypeOf<T>(), &data, layout);
  }
  template <class T>
  static std::string SaveObjectGraphToString(const T& data) {
    engine::Problems ignored;
    return SaveObjectGraphToString(data, ignored);
  }
  template <class T>
  static std::string SaveObjectGraphToString(const T& data, engine::Problems& problems) {
    return engine::WriteGraph(data, engine::JsonLayout::INDENTED, problems);
  }
  // Rules add and subtract them without a thought. No game comes near.
  static constexpr double LARGEST_NUMBER = 1e9;

  // Null where the text says so. Unknown members are logged; anything else that isn't as it should be throws.
  template <class T>
  static std::shared_ptr<T> ParseObjectGraph(std::string_view json) {
    std::shared_ptr<T> data;
    Parse(engine::TypeOf<std::shared_ptr<T>>(), &data, json);
    return data;
  }
  template <class T>
  static std::shared_ptr<T> LoadObjectGraph(const std::filesystem::path& path) {
    std::shared_ptr<T> data;
    ParseFile(engine::TypeOf<std::shared_ptr<T>>(), &data, path);
    return data;
  }

  // Flat records: answers of web services, configuration, lists of saves. Text that is no JSON throws.
  template <class T>
  static std::shared_ptr<T> ParseJsonFast(std::string_view json) {
    return engine::ReadRecord<T>(json);
  }
  template <class T>
  static std::string ObjectToJson(const T& object, bool pretty) {
    return engine::WriteRecord(object, pretty ? engine::JsonLayout::INDENTED : engine::JsonLayout::COMPACT);
  }
  template <class T>
  static std::string ObjectToJsonFast(const T& object) {
    return engine::WriteRecord(object);
  }

  // Content documents. What is wrong in one is logged with its line; no XML or another root throws.
  template <class T>
  static void SaveXml(const std::filesystem::path& path, const T& object) {
    engine::WriteFile(path, engine::WriteXml(object));
  }
  template <class T>
  static std::shared_ptr<T> LoadXml(const std::filesystem::path& path) {
    return LoadXmlFromText<T>(engine::ReadFile(path), path.filename().string());
  }
  template <class T>
  static std::shared_ptr<T> LoadXmlFromText(std::string_view text, const std::string& fileName = "document") {
    return ParseXml<T>(text, fileName, true);
  }
  // For documents that can't name derived classes.
  template <class T>
  static std::function<std::shared_ptr<T>(std::string_view text)> GetVerboseXmlParser(std::string fileName) {
    return [fileName = std::move(fileName)](std::string_view text) { return ParseXml<T>(text, fileName, false); };
  }

 private:
  static std::optional<std::string> TextForFile(const std::filesystem::path& path, const engine::Type& type,
                                                const void* data, engine::JsonLayout layout);
  static void Parse(const engine::Type& type, void* data, std::string_view json);
  static void ParseFile(const engine::Type& type, void* data, const std::filesystem::path& path);

  template <class T>
  static std::shared_ptr<T> ParseXml(std::string_view text, const std::string& fileName, bool derivedClasses) {
    engine::XmlFile file(text, fileName);
    file.derivedClasses = derivedClasses;
    const std::shared_ptr<T> object = engine::ReadXml<T>(file);
    engine::Log(file.problems);
    return object;
  }
};

}  // namespace corvantis
