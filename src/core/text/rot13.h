#pragma once
#include <string>

namespace corvantis {

class Rot13 {
 public:
  static std::string Transform(std::string text) {
    for (char& letter : text)
      for (const char first : {'a', 'A'})
        if (letter >= first && letter < first + 26) letter = static_cast<char>(first + (letter - first + 13) % 26);
    return text;
  }
};

}  // namespace corvantis
