// The log of a test is printed only if it fails.
#include <gtest/gtest.h>

#include <cstdio>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "support/datafolder.h"

// A fault that a sanitizer stops names its place, and so the test.
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
// Or it takes odd memory for a thread's, and the search for leaks crashes.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

namespace {

const std::vector<std::string> LEVELS = {"", "warning: ", "error: ", "exception: "};

class FailingLog : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    engine::SetTerminalLogLevel(static_cast<engine::LogLevel>(9));
    log_.clear();
    listener_ = engine::ListenToLog([this](const engine::LogMessage& message) {
      const std::lock_guard lock(mutex_);
      log_ += LEVELS.at(static_cast<size_t>(message.level)) + message.text + "\n";
    });
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    listener_.reset();
    if (!test.result()->Failed()) return;
    std::fputs(("What was logged:\n" + log_).c_str(), stderr);
    if (!exists(DataFolder() / "BuiltinMaps") || !exists(DataFolder() / "Sounds"))
      std::fputs("Tests on a city or with recorded sounds need: tools/build release maps sounds\n", stderr);
  }

  std::mutex mutex_;
  std::string log_;
  engine::LogListener listener_;
};

const bool listens = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new FailingLog);
  return true;
}();

}  // namespace
