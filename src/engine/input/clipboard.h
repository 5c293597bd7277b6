// The system's clipboard; without a window, one of the program's own.
#pragma once
#include <string>

namespace engine {

std::string ReadClipboard();
void WriteClipboard(const std::string& text);

}  // namespace engine
