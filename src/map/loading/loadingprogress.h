#pragma once
#include <string>

namespace corvantis {

// How far the loading of a game is, for the loading screen. Main thread only.
class LoadingProgress {
 public:
  // A report that doesn't raise the percentage changes nothing, not even the text.
  static void SetProgress(std::string newStage, float newPercent);
  static void Reset();

  static const std::string& Stage() { return stage_; }  // in the player's language
  static float Percent() { return percent_; }

 private:
  static inline std::string stage_;
  static inline float percent_ = 0;
};

}  // namespace corvantis
