#include "devtools/autoplay/calltaker.h"

#include <algorithm>

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "incidents/live/conversationelement.h"

namespace corvantis {
namespace {

constexpr int ONE_BLUNDER_IN = 6;  // choices

struct Sign {
  std::string_view inScript;
  float worth;
};

constexpr Sign SIGNS[] = {
    {"increasecorrectanswer", 4}, {"(setlocation)", 3}, {"opinionOnSuccess += ", 2}, {"opinionOnSuccess += -", -6},
    {"opinionOnSuccess = ", -4},  {"hp += -", -3},      {"aggressiveness", -1},      {"Action(hangup", -1.5f},
};

float WorthOf(const ConversationElement& line) {
  float worth = 0;
  for (const Sign& sign : SIGNS)
    if (line.actionOnEnd.raw.find(sign.inScript) != std::string::npos) worth += sign.worth;
  return worth;
}

}  // namespace

CallTaker::CallTaker(CallWindow& line) : line_(line), whims_(engine::Chance().Next()) {}

void CallTaker::AnswerCalls() {
  if (line_.IsRinging()) return line_.StartConversation();
  const auto& answers = line_.dialogue->Answers();
  if (answers.empty()) return;
  const bool blunders = whims_.Below(ONE_BLUNDER_IN) == 0;
  std::vector<float> appeals;
  for (const ConversationElement* answer : answers) appeals.push_back(Appeal(*answer));
  const auto best = std::ranges::max_element(appeals) - appeals.begin();
  line_.dialogue->ChooseDialogueOption(*answers[blunders ? whims_.Below(static_cast<int>(answers.size())) : best]);
}

// Chance decides between equals.
float CallTaker::Appeal(const ConversationElement& answer) {
  float appeal = WorthOf(answer) + static_cast<float>(whims_.Below(100)) / 1000;
  for (const ConversationElement* reply : answer.answers)
    appeal += WorthOf(*reply) / static_cast<float>(answer.answers.size());
  return appeal;
}

}  // namespace corvantis
