/*
 * Fills the placeholders of a pattern with arguments. FormatWith copies the plain text and hands
 * what stands between two braces to Placeholder, which takes it apart, and to Append, which pads
 * the result. FormatNumber turns the letter formats into patterns of 0 and #, so that ByPattern
 * does the rounding and the layout for both kinds. Up to there the signs are '.', ',' and '-';
 * WithSigns exchanges them at the end. Broken placeholders and lone braces throw a FormatError.
 */
#include "engine/text/format.h"

#include <charconv>
#include <cmath>
#include <optional>

#include "engine/text/decimal.h"
#include "engine/text/longesttext.h"
#include "engine/text/numbersigns.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

constexpr int WIDEST = 1000;
constexpr int GROUP = 3;

template <class T>
constexpr bool IS_WHOLE = std::same_as<T, int64_t> || std::same_as<T, uint64_t>;

// Seven or fifteen digits are what a float or double surely holds; what lies behind them would only spoil the rounding.
template <class T>
Decimal DigitsOf(T number) {
  char buffer[64];
  if constexpr (IS_WHOLE<T>) {
    return Decimal({buffer, std::to_chars(buffer, std::end(buffer), number).ptr});
  } else {
    // The precision counts the digits behind the first one, so 6 and 14 give seven and fifteen.
    // The double 1.005 is really a little less, but becomes 1.00500000000000 here, and F2 makes
    // 1.01 of it.
    const int precision = std::same_as<T, float> ? 6 : 14;
    return Decimal(
        {buffer, std::to_chars(buffer, std::end(buffer), number, std::chars_format::scientific, precision).ptr});
  }
}

// "#,##0.0#": what its places ask for.
struct Places {
  int whole = 0, leastWhole = 0;
  int decimals = 0, leastDecimals = 0;
  bool grouped = false;
  int percent = 0;

  // "#,##0.0#" gives whole 4, leastWhole 1, decimals 2, leastDecimals 1 and grouped. After the
  // first 0 each further whole place must be filled too, so "0##" has a leastWhole of 3.
  explicit Places(std::string_view pattern) {
    bool behindPoint = false;
    for (const char c : pattern) {
      if (c == '.') behindPoint = true;
      if (c == '%') percent += 2;
      if (c == ',' && whole && !behindPoint) grouped = true;
      if (c != '0' && c != '#') continue;
      if (behindPoint) {
        ++decimals;
        if (c == '0') leastDecimals = decimals;
      } else {
        ++whole;
        if (c == '0' || leastWhole) ++leastWhole;
      }
    }
  }
};

std::string ByPattern(Decimal number, std::string_view pattern) {
  const Places places(pattern);
  if (!number.digits.empty()) number.point += places.percent;
  number.Round(places.decimals);

  // Looked at after the rounding, so that a number of which no digits are left gets no minus.
  std::string text = number.negative && !number.digits.empty() ? "-" : "";
  const int decimals = std::max(places.leastDecimals, number.Decimals());
  // A power of ten: 0 for the ones, -1 for the first decimal. It starts at the highest place of
  // the pattern or of the number, whichever is higher, and only falls from there.
  int place = std::max(places.whole, number.point) - 1;
  const auto appendWhole = [&](int last) {
    for (; place >= last; --place) {
      if (place >= std::max(number.point, places.leastWhole)) continue;
      text += number.At(place);
      if (places.grouped && place && place % GROUP == 0) text += ',';
    }
  };
  int left = places.whole;  // places of the pattern that are still to come
  bool behindPoint = false;
  for (const char c : pattern) {
    const bool isPlace = c == '0' || c == '#';
    if (isPlace && behindPoint) {
      if (-place <= decimals) text += number.At(place);
      --place;
    } else if (isPlace) {
      // With "#,##0" and 1234567 the first # writes the places 6 to 3, "1,234,", and the other
      // three places add 567.
      appendWhole(--left);  // the first place also takes the digits that the pattern has no places for
    } else if (c == '.' && !behindPoint) {
      // Writes the whole digits that no place has taken: ".00" makes 12.50 of 12.5.
      appendWhole(0);
      behindPoint = true;
      if (decimals) text += '.';
    } else if (c != ',') {
      text += c;
    }
  }
  return text;
}

std::string Zeros(int count) { return std::string(std::max(count, 0), '0'); }

// "F1", "P0": a letter and a number of digits. Nothing for other formats.
std::optional<int> DigitsAsked(std::string_view format) {
  if (format.empty() || !std::isalpha(static_cast<unsigned char>(format[0])) || format.size() > 3) return {};
  // A lone letter gives -1, for which FormatNumber has defaults. If no number follows the letter,
  // the result is empty and the format counts as a pattern.
  return format.size() == 1 ? -1 : ToNumber<int>(format.substr(1));
}

template <class T>
std::string FormatNumber(T number, std::string_view format) {
  if constexpr (!IS_WHOLE<T>)
    if (!std::isfinite(number)) return ToText(number);
  if (format.empty()) return ToText(number == 0 ? T(0) : number);  // no minus before a zero

  const std::optional<int> digits = DigitsAsked(format);
  if (!digits) return ByPattern(DigitsOf(number), format);
  // "P" becomes "#,##0.00%", which makes 25.60% of 0.256. With 0 digits no place follows the
  // point, and ByPattern leaves it out.
  const std::string decimals = "." + Zeros(*digits < 0 ? 2 : *digits);
  switch (std::toupper(static_cast<unsigned char>(format[0]))) {
    case 'F':
      return ByPattern(DigitsOf(number), "0" + decimals);
    case 'N':
      return ByPattern(DigitsOf(number), "#,##0" + decimals);
    case 'P':
      return ByPattern(DigitsOf(number), "#,##0" + decimals + "%");
    case 'D':
      if constexpr (IS_WHOLE<T>) return ByPattern(DigitsOf(number), Zeros(std::max(*digits, 1)));
      break;
  }
  throw FormatError("\"" + std::string(format) + "\" doesn't fit the number " + ToText(number));
}

// One pass over the text, so that exchanged signs aren't exchanged again: with a comma as the
// point and a point as the group, 1,234.5 becomes 1.234,5. It also changes these signs where they
// come from the pattern's own text.
std::string WithSigns(std::string_view number, const NumberSigns& signs) {
  std::string text;
  for (const char& c : number)
    text += c == '.' ? signs.point : c == ',' ? signs.group : c == '-' ? signs.minus : std::string_view(&c, 1);
  return text;
}

std::string FormatOne(const FormatArgument& argument, std::string_view format, const NumberSigns& signs) {
  return std::visit(
      [&]<class T>(const T& value) -> std::string {
        if constexpr (std::same_as<T, std::string_view>) {
          return std::string(value);
        } else if constexpr (std::same_as<T, bool>) {
          return value ? "True" : "False";
        } else {
          return WithSigns(FormatNumber(value, format), signs);
        }
      },
      argument.value);
}

// "{index,width:format}" without the braces.
struct Placeholder {
  std::string_view format;
  size_t index = 0;
  int width = 0;  // below 0: the blanks stand behind

  explicit Placeholder(std::string_view text) {
    // The colon is looked for first, since the format may hold commas: "1,-8:#,##0" is index 1,
    // width -8 and format "#,##0".
    const size_t colon = text.find(':');
    if (colon != text.npos) format = text.substr(colon + 1);
    const std::string_view head = text.substr(0, colon);
    const size_t comma = head.find(',');
    const auto number = ToNumber<uint16_t>(head.substr(0, comma));
    const auto wide = comma == head.npos ? 0 : ToNumber<int>(head.substr(comma + 1));
    if (!number || !wide || *wide < -WIDEST || *wide > WIDEST)
      throw FormatError("{" + std::string(text) + "} is no placeholder");
    index = *number;
    width = *wide;
  }
};

void Append(std::string& result, const Placeholder& placeholder, std::span<const FormatArgument> arguments,
            const NumberSigns& signs) {
  if (placeholder.index >= arguments.size())
    throw FormatError("{" + ToText(placeholder.index) + "} has no argument, there are " + ToText(arguments.size()));
  const std::string text = FormatOne(arguments[placeholder.index], placeholder.format, signs);
  // "{0,5}" puts three blanks before "ab". A text wider than asked is kept whole.
  const int blanks = placeholder.width ? std::abs(placeholder.width) - static_cast<int>(Length(text)) : 0;
  if (placeholder.width > 0 && blanks > 0) result.append(blanks, ' ');
  result += text;
  if (placeholder.width < 0 && blanks > 0) result.append(blanks, ' ');
}

// An argument may be long, as in the log, but not again and again.
size_t LongestWith(std::span<const FormatArgument> arguments) {
  size_t length = LONGEST_TEXT;
  for (const FormatArgument& argument : arguments)
    if (const auto* text = std::get_if<std::string_view>(&argument.value)) length += text->size();
  return length;
}

}  // namespace

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments) {
  return FormatWith(pattern, arguments, {});
}

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments, const NumberSigns& signs) {
  // Taken before the loop, which eats the pattern from the front.
  const size_t longest = pattern.size() + LongestWith(arguments);
  std::string result;
  while (true) {
    const size_t brace = pattern.find_first_of("{}");
    result += pattern.substr(0, brace);
    if (result.size() > longest) throw FormatError("a format makes more than " + ToText(longest) + " bytes");
    if (brace == pattern.npos) return result;
    const char which = pattern[brace];
    pattern.remove_prefix(brace + 1);
    if (pattern.starts_with(which)) {
      result += which;
      pattern.remove_prefix(1);
      continue;
    }
    // The first } ends a placeholder, so its format can't hold braces. A } that gets here is
    // alone, as a doubled one was dealt with above.
    const size_t end = which == '{' ? pattern.find('}') : pattern.npos;
    if (end == pattern.npos) throw FormatError(std::string("lone ") + which + " in a format");
    Append(result, Placeholder(pattern.substr(0, end)), arguments, signs);
    pattern.remove_prefix(end + 1);
  }
}

}  // namespace engine
