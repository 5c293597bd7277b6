/*
 * Turns each message into one line and hands it to the terminal, to a file when one is open, and
 * to the listeners. The Log functions all end in Write, which locks the one shared Sinks, lets
 * WriteLine do the output, and calls the listeners after unlocking. Listeners get the message as
 * it was logged; only the written line loses colour tags and control characters. The byte budget
 * is shared by terminal and file, and LogToFile renews it.
 */
#include "engine/base/log.h"

#include <unicode/uchar.h>

#include <cstdio>
#include <fstream>
#include <mutex>
#include <typeinfo>
#include <vector>

#include "engine/base/event.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

using Listener = std::function<void(const LogMessage&)>;

constexpr size_t LONGEST_LOG = 32 << 20;  // bytes; a duty has some thousands, a mistake without end fills the disk

// The mutex guards all the other fields, so whoever touches them locks it first.
struct Sinks {
  std::mutex mutex;
  // Weak, so that dropping the handle from ListenToLog is enough to unsubscribe; Write clears out
  // the expired ones.
  std::vector<std::weak_ptr<Listener>> listeners;
  std::ofstream file;
  LogLevel lowest = LogLevel::INFO;
  size_t left = LONGEST_LOG;
};

// Built at the first call, so logging already works while other globals are being constructed.
Sinks& TheSinks() {
  static Sinks sinks;
  return sinks;
}

const char* Prefix(LogLevel level) {
  switch (level) {
    case LogLevel::INFO:
      return "";
    case LogLevel::WARNING:
      return "warning: ";
    case LogLevel::ERROR:
      return "error: ";
    case LogLevel::EXCEPTION:
      return "exception: ";
  }
  return "";
}

// Names that come from mods mustn't steer the terminal.
std::string WithoutControls(std::string_view text) {
  std::string plain;
  for (size_t next = 0; next < text.size();) {
    const char32_t letter = NextCodePoint(text, next);
    // Newline and tab stay; an escape character (U+001B), for instance, becomes U+FFFD.
    const bool steers = u_isISOControl(static_cast<UChar32>(letter)) && letter != '\n' && letter != '\t';
    AppendCodePoint(plain, steers ? U'\uFFFD' : letter);
  }
  return plain;
}

// The caller holds the mutex.
void WriteLine(Sinks& sinks, const LogMessage& message) {
  if (sinks.left == 0) return;
  const std::string details = message.details.empty() ? "" : " (" + message.details + ")";
  std::string line = Prefix(message.level) + WithoutControls(WithoutColorTags(message.text) + details) + "\n";
  const bool isFull = line.size() > sinks.left;
  if (isFull) line = "The log is too long, and ends here\n";
  // The budget shrinks even by lines that the terminal leaves out. At 0 nothing more is written,
  // so the closing notice appears once.
  sinks.left = isFull ? 0 : sinks.left - line.size();
  if (message.level >= sinks.lowest) std::fputs(line.c_str(), stderr);
  // Flushed line by line, so that a crash doesn't take the last messages with it.
  if (sinks.file.is_open()) sinks.file << line << std::flush;
}

void Write(const LogMessage& message) {
  Sinks& sinks = TheSinks();
  std::vector<std::shared_ptr<Listener>> listeners;
  {
    const std::lock_guard lock(sinks.mutex);
    WriteLine(sinks, message);
    std::erase_if(sinks.listeners, [](auto& listener) { return listener.expired(); });
    // The shared pointers keep each listener alive through its call, even if its handle is dropped
    // meanwhile.
    for (auto& listener : sinks.listeners)
      if (auto alive = listener.lock()) listeners.push_back(std::move(alive));
  }
  // Outside the lock: a listener may log.
  for (auto& listener : listeners) (*listener)(message);
}

}  // namespace

void Log(std::string_view text) { Write({LogLevel::INFO, std::string(text), {}}); }
void LogWarning(std::string_view text) { Write({LogLevel::WARNING, std::string(text), {}}); }
void LogError(std::string_view text) { Write({LogLevel::ERROR, std::string(text), {}}); }
void LogException(const std::exception& failure) {
  // typeid of a reference to a polymorphic class gives the type that was really thrown.
  Write({LogLevel::EXCEPTION, failure.what(), ReadableName(typeid(failure))});
}

LogListener ListenToLog(std::function<void(const LogMessage&)> listener) {
  auto handle = std::make_shared<Listener>(std::move(listener));
  Sinks& sinks = TheSinks();
  const std::lock_guard lock(sinks.mutex);
  sinks.listeners.push_back(handle);
  return handle;
}

void LogToFile(const std::filesystem::path& file) {
  Sinks& sinks = TheSinks();
  const std::lock_guard lock(sinks.mutex);
  sinks.file.close();
  sinks.left = LONGEST_LOG;
  if (file.empty()) return;
  std::error_code missing;
  // The error code keeps a failed removal from throwing.
  std::filesystem::remove(file, missing);  // or a link would have what it leads to written over
  sinks.file.open(file);
}

void SetTerminalLogLevel(LogLevel lowest) {
  Sinks& sinks = TheSinks();
  const std::lock_guard lock(sinks.mutex);
  sinks.lowest = lowest;
}

std::string WithoutColorTags(std::string_view text) {
  std::string plain;
  for (size_t at = 0; at < text.size();) {
    const std::string_view rest = text.substr(at);
    // "<color=red>hot</color>" gives "hot"; a tag without its ">" stays as text.
    if (rest.starts_with("<color=") || rest.starts_with("</color>")) {
      const size_t end = rest.find('>');
      if (end != std::string_view::npos) {
        at += end + 1;
        continue;
      }
    }
    plain += text[at++];
  }
  return plain;
}

}  // namespace engine
