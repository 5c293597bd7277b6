#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

// When each letter of a spoken line appears. Marks such as [[2.5]] tie a place of the text to a second of the voice.
class TypingPlan {
 public:
  // Without a voice, `voiceTime` is 0.
  TypingPlan(std::string_view line, float voiceTime);

  const std::string& Text() const { return text_; }  // without the marks
  float Duration() const { return stops_.back().time; }
  // Whole letters only.
  size_t BytesShownAt(float time) const;
  // Before the next line.
  float PauseAfter() const;

 private:
  struct Stop {
    size_t letters;
    float time;
  };
  void CutAtMarks(std::string_view line);

  std::string text_;
  std::vector<Stop> stops_{{0, 0}};
  float timePerLetter_;
};

}  // namespace corvantis
