/*
 * Checks how patterns are filled and how numbers turn into text and back. Tables of patterns go
 * through FormatWith and Format, either to an exact text or to a FormatError. The number tests
 * hold ToText and ToNumber against each other and against texts that must be refused.
 */
#include "engine/text/format.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

struct Case {
  std::string_view pattern;
  std::vector<FormatArgument> arguments;
  std::string expected;
};

TEST(Format, FillsPlaceholders) {
  // Widths count characters, not bytes: "äb" has three bytes in UTF-8 but gets three blanks for a
  // width of 5. Halves are rounded away from zero, so 2.5 gives 3 and -2.5 gives -3. The double
  // 5.005 is stored slightly below that value and must still give 5.01, so its short decimal form
  // counts. A result that rounds to zero loses its minus.
  const Case cases[] = {
      {"{0} of {1}, {0}", {2, "three"}, "2 of three, 2"},
      {"{{{0}}}", {7}, "{7}"},
      {"{0}", {true}, "True"},
      {"[{0,5}] [{0,-5}] [{0, 3}]", {"äb"}, "[   äb] [äb   ] [ äb]"},
      {"{0} {1} {2} {3}", {0.1f, 1e-7, -0.0, 16777216.0f}, "0.1 1E-07 0 16777216"},
      {"{0:0}|{0:00}|{0:0.00}", {5.005}, "5|05|5.01"},
      {"{0:0} {1:0} {2:0}", {2.5, 3.5, -2.5}, "3 4 -3"},
      {"{0:00.0000} {1:00.0000}", {53.5487f, -3.1f}, "53.5487 -03.1000"},
      {"{0:0.#} {1:0.#} {2:#}.", {12.0, 12.25, 0}, "12 12.3 ."},
      {"{0:0.00} {1:0.0}", {-0.001, 9.96}, "0.00 10.0"},
      {"{0:D2} {0:00000} {1:D2} {2:D}", {7, 123, -5}, "07 00007 123 -5"},
      {"{0:P0} {1:P1} {2:0%}", {0.625, 0.0425f, 1}, "63% 4.3% 100%"},
      {"{0:F1} {0:F} {0:N0} {0:#,##0.0} {0:.00}",
       {1234567.25},
       "1234567.3 1234567.25 1,234,567 1,234,567.3 1234567.25"},
      {"{0:N0} {1:N0}", {-999, std::numeric_limits<int64_t>::min()}, "-999 -9,223,372,036,854,775,808"},
      {"{0:0.0} {1:P0}",
       {std::numeric_limits<float>::infinity(), std::numeric_limits<double>::quiet_NaN()},
       "Infinity NaN"},
      {"{0:0}m<sup>2</sup>", {180.4f}, "180m<sup>2</sup>"},
      {"{0:unused}", {"text"}, "text"},
  };
  for (const Case& c : cases) EXPECT_EQ(FormatWith(c.pattern, c.arguments), c.expected) << c.pattern;
  // A uint8_t is written as a number, not as a character.
  EXPECT_EQ(Format("{0} {1}", std::string("a"), uint8_t{200}), "a 200");
}

TEST(Format, RefusesWhatItCannotFill) {
  // One argument is given, so "{1}" is already out of reach. The long index does not fit into an
  // int, and the width -2147483648 would overflow one when its sign is turned.
  for (const char* pattern : {"{1}", "{", "}", "a } b", "{0", "{}", "{x}", "{-1}", "{99999999999}", "{0,x}",
                              "{0,2000000000}", "{0,-2147483648}", "{0:Q2}"})
    EXPECT_THROW(Format(pattern, 1), FormatError) << pattern;
  // D is for whole numbers, and 1.5 is refused rather than rounded.
  EXPECT_THROW(Format("{0:D2}", 1.5), FormatError);
  EXPECT_THROW(Format("{0}"), FormatError);
}

template <class T>
void ExpectSameBack(std::initializer_list<T> values) {
  // Compares exactly, with no tolerance. NaN can't be among the values, as it doesn't equal
  // itself.
  for (const T value : values) EXPECT_EQ(ToNumber<T>(ToText(value)), value) << ToText(value);
}

TEST(Number, ReadsBackWhatItWrote) {
  using Float = std::numeric_limits<float>;
  using Double = std::numeric_limits<double>;
  ExpectSameBack<float>(
      {0.1f, 1 / 3.0f, 16777217.0f, 1e15f, 1e-5f, Float::max(), Float::denorm_min(), Float::infinity()});
  ExpectSameBack<double>({0.1, 2 / 3.0, 123456789012345678.0, 1e-300, Double::max(), Double::denorm_min()});
  ExpectSameBack<int64_t>({0, std::numeric_limits<int64_t>::min(), std::numeric_limits<int64_t>::max()});
  // Written out in full, although 1E+05 would be shorter.
  EXPECT_EQ(ToText(100000.0f), "100000");
  EXPECT_EQ(ToText(0.00025), "0.00025");
  EXPECT_EQ(ToText(1.5e20), "1.5E+20");
}

TEST(Number, ReadsOnlyWholeNumbersThatFit) {
  // Blanks around the number and one leading plus are accepted.
  EXPECT_EQ(ToNumber<float>(" +1.50\n"), 1.5f);
  EXPECT_EQ(ToNumber<float>("-2e3"), -2000.0f);
  EXPECT_EQ(ToNumber<int>("+12"), 12);
  for (const char* text : {"", " ", "1,5", "1.5x", "0x10", "+-1", "--1", "1 2"})
    EXPECT_FALSE(ToNumber<double>(text)) << text;
  EXPECT_FALSE(ToNumber<int>("1.0"));
  // One more than the largest int is refused rather than wrapped or cut, and so is a negative
  // number for an unsigned type.
  EXPECT_FALSE(ToNumber<int>("2147483648"));
  EXPECT_FALSE(ToNumber<unsigned>("-1"));
}

}  // namespace
}  // namespace engine
