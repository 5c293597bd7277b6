/*
 * Walks and builds UTF-8 one code point at a time with ICU's macros, and changes case and letters
 * with ICU's case maps and a transliterator. Length and Truncate step through NextCodePoint, so
 * they count code points, not bytes or visible characters.
 */
#include "engine/text/utf8.h"

#include <unicode/bytestream.h>
#include <unicode/casemap.h>
#include <unicode/translit.h>
#include <unicode/utf8.h>

#include <memory>

namespace engine {
namespace {

using CaseChange = void(const char*, uint32_t, icu::StringPiece, icu::ByteSink&, icu::Edits*, UErrorCode&);

std::string ChangeCase(std::string_view text, CaseChange change) {
  std::string result;
  icu::StringByteSink<std::string> sink(&result);
  UErrorCode status = U_ZERO_ERROR;
  change("", 0, text, sink, nullptr, status);
  return result;
}

}  // namespace

// `position` must be less than the size of the text, since the macro reads a byte before it looks
// at the end. A broken sequence still moves it on by at least one byte, so loops over a text end.
char32_t NextCodePoint(std::string_view text, size_t& position) {
  UChar32 result;
  U8_NEXT_OR_FFFD(text.data(), position, text.size(), result);
  return result;
}

void AppendCodePoint(std::string& text, char32_t codePoint) {
  char bytes[U8_MAX_LENGTH];
  int length = 0;
  UBool failed = false;
  U8_APPEND(bytes, length, U8_MAX_LENGTH, static_cast<UChar32>(codePoint), failed);
  // A surrogate or a value above 0x10FFFF can't be encoded. U+FFFD can, so the second call doesn't
  // fail again.
  if (failed) return AppendCodePoint(text, 0xFFFD);
  text.append(bytes, length);
}

size_t Length(std::string_view text) {
  size_t count = 0;
  for (size_t position = 0; position < text.size(); ++count) NextCodePoint(text, position);
  return count;
}

// The result is a view into `text`, cut between code points: "Ærø" with a count of 1 keeps the two
// bytes of "Æ".
std::string_view Truncate(std::string_view text, size_t count) {
  size_t position = 0;
  while (count-- && position < text.size()) NextCodePoint(text, position);
  return text.substr(0, position);
}

std::string ToUpper(std::string_view text) { return ChangeCase(text, icu::CaseMap::utf8ToUpper); }
std::string ToLower(std::string_view text) { return ChangeCase(text, icu::CaseMap::utf8ToLower); }

std::string ToTypedLetters(std::string_view text) {
  UErrorCode status = U_ZERO_ERROR;
  // Made once, on the first call. If ICU can't make it, texts are only put in lower case.
  static const std::unique_ptr<icu::Transliterator> letters(
      icu::Transliterator::createInstance("Latin-ASCII", UTRANS_FORWARD, status));
  icu::UnicodeString typed = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), text.size()));
  if (letters) letters->transliterate(typed);
  std::string result;
  return ToLower(typed.toUTF8String(result));
}

}  // namespace engine
