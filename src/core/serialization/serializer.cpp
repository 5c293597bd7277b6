/*
 * The untyped half of the serializer: the header's templates hand it a type description and a bare
 * pointer. Writing collects problems first and then decides between text and none; reading reports
 * failure by exceptions, to which ParseFile adds the path.
 */
#include "core/serialization/serializer.h"

#include <stdexcept>

namespace corvantis {

std::optional<std::string> Serializer::TextForFile(const std::filesystem::path& path, const engine::Type& type,
                                                   const void* data, engine::JsonLayout layout) {
  engine::Problems problems;
  std::string text = engine::WriteGraph(type, data, layout, problems);
  const std::string found = path.filename().string() + ": " + engine::ToText(problems);
  // One error voids the whole text, so that no half-written graph reaches a file. Warnings alone
  // are logged and the text is still handed out.
  if (engine::HasErrors(problems)) {
    engine::LogError("SaveObjectGraph fail");
    engine::LogError(found);
    engine::LogException(std::runtime_error(found));
    return std::nullopt;
  }
  if (!problems.empty()) {
    engine::LogError("SaveObjectGraph hasWarning");
    engine::LogError(found);
  }
  return text;
}

void Serializer::Parse(const engine::Type& type, void* data, std::string_view json) {
  engine::Problems problems;
  engine::ReadGraph(type, data, json, problems, LARGEST_NUMBER);
  engine::BearOtherVersions(std::move(problems));
}

void Serializer::ParseFile(const engine::Type& type, void* data, const std::filesystem::path& path) {
  const std::string text = engine::ReadFile(path);  // whose failures name the file
  try {
    // Other exceptions than std::invalid_argument pass through without the path.
    Parse(type, data, text);
  } catch (const std::invalid_argument& failure) {
    throw std::invalid_argument(path.string() + ": " + failure.what());
  }
}

}  // namespace corvantis
