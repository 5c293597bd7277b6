#include "engine/ui/controls/textedit.h"

#include <unicode/brkiter.h>
#include <unicode/uchar.h>

#include <memory>
#include <vector>

#include "engine/text/utf8.h"

namespace engine {
namespace {

using Iterator = std::unique_ptr<icu::BreakIterator>;

Iterator MakeIterator(TextEdit::Unit unit) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::Locale& root = icu::Locale::getRoot();
  return Iterator(unit == TextEdit::Unit::WORD ? icu::BreakIterator::createWordInstance(root, status)
                                               : icu::BreakIterator::createCharacterInstance(root, status));
}

// Where characters or words begin and end, from 0 to the text's length.
std::vector<size_t> Breaks(std::string_view text, TextEdit::Unit unit) {
  static const Iterator characters = MakeIterator(TextEdit::Unit::CHARACTER),
                        words = MakeIterator(TextEdit::Unit::WORD);
  icu::BreakIterator& iterator = unit == TextEdit::Unit::WORD ? *words : *characters;
  UErrorCode status = U_ZERO_ERROR;
  icu::LocalUTextPointer source(utext_openUTF8(nullptr, text.data(), static_cast<int64_t>(text.size()), &status));
  iterator.setText(source.getAlias(), status);
  std::vector<size_t> breaks;
  for (int32_t at = iterator.first(); at != icu::BreakIterator::DONE; at = iterator.next())
    breaks.push_back(static_cast<size_t>(at));
  return breaks;
}

bool IsBlankAt(std::string_view text, size_t at) {
  return u_isUWhiteSpace(static_cast<UChar32>(NextCodePoint(text, at)));
}

bool IsNumber(std::string_view text, bool whole) {
  if (text.starts_with('-')) text.remove_prefix(1);
  int points = 0;
  for (const char c : text)
    if (c == '.' && !whole)
      ++points;
    else if (c < '0' || c > '9')
      return false;
  return points <= 1;
}

}  // namespace

std::string TextEdit::Allowed(std::string_view text, std::string_view before, std::string_view after) const {
  const bool isNumber = kind == TextKind::WHOLE_NUMBER || kind == TextKind::NUMBER;
  size_t room = limit > 0 ? static_cast<size_t>(limit) : SIZE_MAX;
  room -= std::min(room, limit > 0 ? Length(before) + Length(after) : 0);
  std::string allowed;
  for (size_t at = 0; at < text.size() && room > 0;) {
    char32_t c = NextCodePoint(text, at);
    if (c == '\n' && !hasLines) c = ' ';
    if (c == ',' && kind == TextKind::NUMBER) c = '.';
    if (c != '\n' && u_charType(static_cast<UChar32>(c)) == U_CONTROL_CHAR) continue;
    const size_t length = allowed.size();
    AppendCodePoint(allowed, c);
    if (isNumber && !IsNumber(std::string(before) + allowed + std::string(after), kind == TextKind::WHOLE_NUMBER))
      allowed.resize(length);
    else
      --room;
  }
  return allowed;
}

void TextEdit::SetText(std::string_view text) {
  text_ = Allowed(text, {}, {});
  caret_ = anchor_ = text_.size();
}

std::string_view TextEdit::Selected() const {
  return std::string_view(text_).substr(SelectionStart(), SelectionEnd() - SelectionStart());
}

void TextEdit::MoveTo(size_t place, bool selects) {
  const std::vector<size_t> breaks = Breaks(text_, Unit::CHARACTER);
  caret_ = *std::prev(std::ranges::upper_bound(breaks, place));
  if (!selects) anchor_ = caret_;
}

size_t TextEdit::Next(Way way, Unit unit) const {
  if (unit == Unit::ALL) return way == Way::BACK ? 0 : text_.size();
  const std::vector<size_t> breaks = Breaks(text_, unit);
  if (way == Way::ON) {
    auto at = std::ranges::upper_bound(breaks, caret_);
    // Blanks belong to the word behind them.
    while (unit == Unit::WORD && at != breaks.end() && IsBlankAt(text_, *std::prev(at))) ++at;
    return at == breaks.end() ? text_.size() : *at;
  }
  auto at = std::ranges::lower_bound(breaks, caret_);
  if (at == breaks.begin()) return 0;
  do --at;
  while (unit == Unit::WORD && at != breaks.begin() && IsBlankAt(text_, *at));
  return *at;
}

void TextEdit::Move(Way way, Unit unit, bool selects) {
  // An arrow key without Shift goes to the end of the selection.
  if (!selects && caret_ != anchor_ && unit == Unit::CHARACTER)
    caret_ = way == Way::BACK ? SelectionStart() : SelectionEnd();
  else
    caret_ = Next(way, unit);
  if (!selects) anchor_ = caret_;
}

void TextEdit::SelectAll() {
  anchor_ = 0;
  caret_ = text_.size();
}

void TextEdit::SelectWord(size_t at) {
  const std::vector<size_t> breaks = Breaks(text_, Unit::WORD);
  if (breaks.size() < 2) return;
  const auto end = std::min(std::ranges::upper_bound(breaks, at), std::prev(breaks.end()));
  anchor_ = *std::prev(end);
  caret_ = *end;
}

bool TextEdit::Insert(std::string_view text) {
  const size_t start = SelectionStart(), end = SelectionEnd();
  const std::string_view before = std::string_view(text_).substr(0, start), after = std::string_view(text_).substr(end);
  const std::string allowed = Allowed(text, before, after);
  if (allowed.empty()) return false;
  text_.replace(start, end - start, allowed);
  caret_ = anchor_ = start + allowed.size();
  return true;
}

bool TextEdit::Erase(Way way, Unit unit) {
  if (caret_ == anchor_) caret_ = Next(way, unit);
  const size_t start = SelectionStart(), length = SelectionEnd() - start;
  text_.erase(start, length);
  caret_ = anchor_ = start;
  return length > 0;
}

}  // namespace engine
