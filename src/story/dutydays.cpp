/*
 * Turns lists of duty offsets into text and back, and answers whether an offset is among them.
 * Parse is strict, while the reader given to Describe also takes empty text as no days.
 */
#include "story/dutydays.h"

#include <algorithm>
#include <ranges>

#include "engine/base/value.h"
#include "engine/text/words.h"

namespace corvantis {

void DutyDays::Describe(engine::Members<DutyDays>& m) {
  m.Text([](const void* days) { return static_cast<const DutyDays*>(days)->GetString(); },
         [](void* days, std::string_view text) {
           const std::optional<DutyDays> parsed = text.empty() ? DutyDays() : Parse(text);  // a save may hold none
           // On bad text the old value stays and the reader reports failure.
           if (parsed) *static_cast<DutyDays*>(days) = *parsed;
           return parsed.has_value();
         });
}

std::optional<DutyDays> DutyDays::Parse(std::string_view text) {
  DutyDays parsed;
  if (text.empty()) return std::nullopt;
  for (const auto part : std::views::split(text, ',')) {
    // Blanks around an entry are dropped: "0, 2" gives 0 and 2, but "0,,2" fails.
    const std::string_view entry = engine::Trimmed({part.begin(), part.end()});
    if (entry == "*")
      parsed.hasWildcard = true;
    else if (!engine::FromText(engine::TypeOf<int>(), &parsed.days.emplace_back(), entry))
      return std::nullopt;
  }
  return parsed;
}

bool DutyDays::Contains(int offset) const { return hasWildcard || std::ranges::find(days, offset) != days.end(); }

std::string DutyDays::GetString() const {
  // Days listed beside a wildcard aren't written: "0,*" comes back as "*".
  if (hasWildcard) return "*";
  std::string text;
  for (const int day : days) text += (text.empty() ? "" : ",") + std::to_string(day);
  return text;
}

}  // namespace corvantis
