/*
 * Splits script text into tokens. Lexer::Next skips blanks, tries the matchers of DEFINITIONS in
 * order on the rest and takes as much as the first match covers. The matchers just measure, while
 * Take moves the position and keeps the line count for error messages. They may read text[0]
 * unchecked, since Next returns at the end of the source before it calls them. Tokens are views,
 * so the source must outlive them.
 */
#include "script/lexer.h"

#include <unicode/uchar.h>

#include <algorithm>

#include "engine/base/enumtable.h"
#include "engine/text/utf8.h"
#include "script/scripterror.h"

namespace corvantis {
namespace {

// Each of these says how long the token is with which the text begins; 0 for none.
using Text = std::string_view;

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }
// With & and - allowed inside, a-b is one word and no subtraction.
bool IsInWord(char c) { return IsLetter(c) || IsDigit(c) || c == '&' || c == '-'; }
bool IsOneOf(Text text, size_t at, Text characters) {
  return at < text.size() && characters.find(text[at]) != Text::npos;
}
size_t Skip(Text text, size_t at, bool (*belongs)(char)) {
  while (at < text.size() && belongs(text[at])) ++at;
  return at;
}

size_t Blanks(Text text) {
  size_t length = 0;
  // next runs ahead of length, which follows once the code point has proved blank.
  for (size_t next = 0; next < text.size() && u_isUWhiteSpace(engine::NextCodePoint(text, next));) length = next;
  return length;
}

size_t Quoted(Text text) {
  // An unclosed quote gives 0, and as no other matcher takes a quote, Next throws.
  const size_t closing = text[0] == '\'' ? text.find('\'', 1) : Text::npos;
  return closing == Text::npos ? 0 : closing + 1;
}

// What follows the word in rain{-0.5}.
size_t TagValue(Text text) {
  if (!text.starts_with('{')) return 0;
  size_t digits = IsOneOf(text, 1, "+-") ? 2 : 1;
  size_t end = Skip(text, digits, IsDigit);
  // A fraction may follow at most one whole digit: {0.5} and {.5} match, {10} too, but {10.5}
  // gives 0 and leaves the brace to Separator.
  if (end - digits <= 1 && IsOneOf(text, end, ".")) {
    digits = end + 1;
    end = Skip(text, digits, IsDigit);
  }
  return end > digits && IsOneOf(text, end, "}") ? end + 1 : 0;
}

size_t Word(Text text) {
  if (!IsLetter(text[0])) return 0;
  const size_t length = Skip(text, 1, IsInWord);
  return length + TagValue(text.substr(length));
}

size_t Number(Text text) {
  const size_t digits = text[0] == '-' ? 1 : 0, whole = Skip(text, digits, IsDigit);
  if (whole == digits) return 0;
  const size_t decimals = IsOneOf(text, whole, ".") ? Skip(text, whole + 1, IsDigit) : 0;
  // A point without decimals stays behind: of "5." just the 5 is taken.
  return decimals > whole + 1 ? decimals : whole;
}

size_t Comparison(Text text) {
  if (IsOneOf(text, 0, "<>=") && IsOneOf(text, 1, "=")) return 2;
  return IsOneOf(text, 0, "<>");
}

size_t Assignment(Text text) { return IsOneOf(text, 0, "+-") && IsOneOf(text, 1, "=") ? 2 : text[0] == '='; }
size_t Arithmetic(Text text) { return IsOneOf(text, 0, "+-"); }
size_t Separator(Text text) { return IsOneOf(text, 0, "[],:|.;{}()$"); }

// The first that matches wins: -5 is a number, == no assignment.
constexpr std::pair<TokenType, size_t (*)(Text)> DEFINITIONS[] = {
    {TokenType::TEXT, Quoted},           {TokenType::TEXT, Word},
    {TokenType::NUMBER, Number},         {TokenType::COMPARISON, Comparison},
    {TokenType::ASSIGNMENT, Assignment}, {TokenType::ARITHMETIC, Arithmetic},
    {TokenType::SEPARATOR, Separator}};

}  // namespace

const char* TokenTypeName(TokenType type) {
  constexpr engine::EnumTable<TokenType::END, const char*> NAMES = {
      {"(tx)", "(nr)", "(log)", "(op)", "(arit)", "(sep)", "(end)"}};
  return NAMES[type];
}

Token Lexer::Next() {
  Take(Blanks(source_.substr(position_)));
  const Text rest = source_.substr(position_);
  if (rest.empty()) return {TokenType::END, rest};
  for (const auto& [type, match] : DEFINITIONS)
    if (const size_t length = match(rest)) return {type, Take(length)};
  throw ScriptError("Unrecognized symbol '{0}' at index {1} (line {2}, column {3}).", engine::Truncate(rest, 1),
                    engine::Length(source_.substr(0, position_)), line_,
                    engine::Length(source_.substr(lineStart_, position_ - lineStart_)));
}

// Only the first line break of a token is counted.
std::string_view Lexer::Take(size_t length) {
  const Text taken = source_.substr(position_, length);
  if (const size_t lineBreak = taken.find_first_of("\r\n"); lineBreak != Text::npos) {
    ++line_;
    // CR LF counts as one break: found 1 byte into a token that begins at 5, it puts the line
    // start at 5 + 1 + 2 = 8.
    lineStart_ = position_ + lineBreak + (taken.substr(lineBreak).starts_with("\r\n") ? 2 : 1);
  }
  position_ += length;
  return taken;
}

}  // namespace corvantis
