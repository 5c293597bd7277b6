#include "calls/typingplan.h"

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"
#include "engine/text/words.h"

namespace corvantis {
namespace {

constexpr float TIME_PER_CHAR = 0.03f;
constexpr float LETTERS_OF_PAUSE = 7;
constexpr float LONGEST_PAUSE = 1;
constexpr float LATEST_MARK = 600;

}  // namespace

TypingPlan::TypingPlan(std::string_view line, float voiceTime) {
  CutAtMarks(line);
  const size_t letters = engine::Length(text_);
  timePerLetter_ = voiceTime > 0 && letters > 0 ? voiceTime / static_cast<float>(letters) : TIME_PER_CHAR;
  if (voiceTime <= 0)
    stops_ = {{0, 0}, {letters, static_cast<float>(letters) * TIME_PER_CHAR}};
  else  // Without marks the text runs ahead, so that it never lags behind the voice.
    stops_.push_back({letters, stops_.size() > 1 ? std::max(voiceTime, Duration()) : voiceTime / 2});
}

void TypingPlan::CutAtMarks(std::string_view line) {
  for (size_t open, close; (open = line.find("[[")) != line.npos && (close = line.find("]]", open)) != line.npos;) {
    const std::string_view mark = line.substr(open + 2, close - open - 2);
    const auto time = engine::ToNumber<float>(mark);
    const bool isTime = time && *time <= LATEST_MARK;
    text_ += line.substr(0, isTime ? open : close + 2);
    if (isTime)
      stops_.push_back({engine::Length(text_), std::max(*time, Duration())});
    else
      engine::LogError(engine::Format("A line of a call has the unknown mark [[{0}]]", mark));
    line.remove_prefix(close + 2);
  }
  text_ += line;
}

size_t TypingPlan::BytesShownAt(float time) const {
  const auto to = std::ranges::upper_bound(stops_, std::max(time, 0.0f), {}, &Stop::time);
  if (to == stops_.end()) return text_.size();
  const Stop& from = *std::prev(to);
  const float share = (time - from.time) / (to->time - from.time);
  const auto letters = static_cast<size_t>(share * static_cast<float>(to->letters - from.letters));
  return engine::Truncate(text_, from.letters + letters).size();
}

float TypingPlan::PauseAfter() const { return std::min(LETTERS_OF_PAUSE * timePerLetter_, LONGEST_PAUSE); }

}  // namespace corvantis
