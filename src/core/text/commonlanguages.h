#pragma once

namespace corvantis {

// The languages that the code itself names.
struct CommonLanguages {
  static constexpr const char* EN_US = "en-US";
};

}  // namespace corvantis
