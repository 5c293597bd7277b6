// A text that is being written: the caret, the selection, and what may be entered. Places are bytes of the text;
// the caret never stands inside a character, however many code points that has.
#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/enumerators.h"

namespace engine {

enum class TextKind : uint8_t { ANY, WHOLE_NUMBER, NUMBER, PASSWORD };
ENUMERATORS(TextKind, ANY, WHOLE_NUMBER, NUMBER, PASSWORD)

class TextEdit {
 public:
  enum class Unit { CHARACTER, WORD, ALL };
  enum class Way { BACK, ON };

  TextKind kind = TextKind::ANY;
  int limit = 0;  // in code points; 0: none
  bool hasLines = false;

  const std::string& Text() const { return text_; }
  // As far as it may be entered; the caret goes to its end.
  void SetText(std::string_view text);

  size_t Caret() const { return caret_; }
  size_t SelectionStart() const { return std::min(caret_, anchor_); }
  size_t SelectionEnd() const { return std::max(caret_, anchor_); }
  std::string_view Selected() const;

  // Where `selects` is false the selection ends.
  void MoveTo(size_t place, bool selects);
  void Move(Way way, Unit unit, bool selects);
  void SelectAll();
  void SelectWord(size_t at);

  // In place of the selection. These return whether the text has changed.
  bool Insert(std::string_view text);
  bool Erase(Way way, Unit unit);  // the selection, if there is one

 private:
  size_t Next(Way way, Unit unit) const;
  // The part of a text that may stand between these two.
  std::string Allowed(std::string_view text, std::string_view before, std::string_view after) const;

  std::string text_;
  size_t caret_ = 0, anchor_ = 0;
};

}  // namespace engine
