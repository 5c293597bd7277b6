#pragma once

namespace corvantis {

// Whether films and cut-scenes that nobody forces are shown. Tests and scripts would only wait for them.
class Audience {
 public:
  static bool IsPresent();
  // The same, and the player's options allow them.
  static bool WantsFilms();
  static bool WantsCaptions();

  static inline bool pretended = false;  // for those tests and scripts that are about them
};

}  // namespace corvantis
