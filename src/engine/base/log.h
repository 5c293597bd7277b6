// The log: three levels and exceptions, from any thread, to the terminal, a file and listeners.
#pragma once
#include <exception>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { INFO, WARNING, ERROR, EXCEPTION };

struct LogMessage {
  LogLevel level;
  std::string text;     // colour tags included
  std::string details;  // where it came from, when known
};

void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
void LogException(const std::exception& failure);

// Called for every message, on the thread that logs it, until the returned handle is dropped.
using LogListener = std::shared_ptr<void>;
[[nodiscard]] LogListener ListenToLog(std::function<void(const LogMessage&)> listener);

// Also writes to this file, from its start; an empty path ends that.
void LogToFile(const std::filesystem::path& file);
// What goes to the terminal: messages below this level are left out. Tests raise it.
void SetTerminalLogLevel(LogLevel lowest);

// "<color=red>text</color>" as "text".
std::string WithoutColorTags(std::string_view text);

}  // namespace engine
