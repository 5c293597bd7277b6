// What was logged while the test ran.
#pragma once
#include <string>
#include <vector>

#include "engine/base/log.h"

class LogRecord {
 public:
  std::vector<std::string> lines;

 private:
  engine::LogListener listener_ =
      engine::ListenToLog([this](const engine::LogMessage& message) { lines.push_back(message.text); });
};
