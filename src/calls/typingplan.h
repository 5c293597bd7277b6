#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

// In seconds. Whatever a sound or a mark says, the call goes on.
inline constexpr float LONGEST_LINE = 120;

// When the letters of a spoken line appear. Marks such as [[2.5]] tie a place of the text to a second of the voice.
class TypingPlan {
 public:
  // Without a voice, `voiceTime` is 0. `before` is what was said before.
  TypingPlan(std::string_view line, float voiceTime, std::string_view before = {});

  const std::string& Text() const { return text_; }  // without the marks
  float PauseAfter() const { return pauseAfter_; }

  // Without marks each letter has the same time.
  float TimePerLetter() const { return timePerLetter_; }

  bool HasMarks() const { return stops_.size() > 1; }
  float Duration() const { return stops_.back().time; }
  // Whole letters only.
  size_t BytesShownAt(float time) const;

 private:
  struct Stop {
    size_t letters;
    float time;
  };
  // Empty, or what is wrong with a mark.
  std::string CutAtMarks(std::string_view line);

  std::string text_;
  std::vector<Stop> stops_{{0, 0}};
  float timePerLetter_, pauseAfter_;
};

}  // namespace corvantis
