#include "calls/typingplan.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/utf8.h"

namespace corvantis {
namespace {

constexpr float TIME_PER_CHAR = 0.03f;
constexpr float LETTERS_OF_PAUSE = 7;
constexpr float LONGEST_PAUSE_AFTER_MARKS = 10;

float TimeOfEach(size_t letters, float time) { return letters > 0 ? time / static_cast<float>(letters) : 0; }

}  // namespace

TypingPlan::TypingPlan(std::string_view line, float voiceTime, std::string_view before) {
  if (const std::string fault = CutAtMarks(line); !fault.empty()) {
    engine::LogError(fault);
    text_ = line;
    stops_.resize(1);
  }
  const size_t letters = engine::Length(text_);
  timePerLetter_ = voiceTime > 0 ? TimeOfEach(letters, voiceTime) : TIME_PER_CHAR;
  pauseAfter_ = LETTERS_OF_PAUSE * timePerLetter_;
  if (!HasMarks()) return;
  pauseAfter_ = LETTERS_OF_PAUSE * TimeOfEach(engine::Length(before), voiceTime);
  if (pauseAfter_ > LONGEST_PAUSE_AFTER_MARKS) {
    engine::LogError("Wait more than 10 secund wtf? change to 1");
    pauseAfter_ = 1;
  }
  stops_.push_back({letters, std::max(voiceTime, Duration())});
}

std::string TypingPlan::CutAtMarks(std::string_view line) {
  while (line.find("[[") != line.npos && line.find("]]") != line.npos) {
    const size_t open = line.find("[["), close = line.find("]]");
    if (close <= open + 2) return "trying4 parse time fail t=" + std::string(line);
    const std::string_view mark = line.substr(open + 2, close - open - 2);
    const bool isDecimal = mark.find_first_not_of("0123456789.") == mark.npos;
    const auto time = isDecimal ? engine::ToNumber<float>(mark) : std::nullopt;
    if (!time || *time > LONGEST_LINE) return engine::Format("trying2 parse time fail at value: {0}", mark);
    text_ += line.substr(0, open);
    stops_.push_back({engine::Length(text_), std::max(*time, Duration())});
    line.remove_prefix(close + 2);
    if (line.empty()) return "trying3 parse time fail";
  }
  text_ += line;
  return {};
}

size_t TypingPlan::BytesShownAt(float time) const {
  const auto to = std::ranges::upper_bound(stops_, std::max(time, 0.0f), {}, &Stop::time);
  if (to == stops_.end()) return text_.size();
  const Stop& from = *std::prev(to);
  const float share = (time - from.time) / (to->time - from.time);
  const auto letters = static_cast<size_t>(share * static_cast<float>(to->letters - from.letters));
  return engine::Truncate(text_, from.letters + letters).size();
}

}  // namespace corvantis
