/*
 * Pins down a dictionary that keeps insertion order, logs and throws when a looked-up key is
 * missing or null, and can be filled and visited through the engine's type description. A
 * LogRecord collects what is logged, so the tests compare the exact text as well as the exception.
 * The last test turns to the immutable variant, where a changed dictionary must leave its source
 * as it was.
 */
#include "core/collections/nicedictionary.h"

#include <gmock/gmock.h>

#include <memory>

#include "core/collections/immutabledictionary.h"
#include "engine/base/type.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::Pair;
using testing::StartsWith;

enum class Kind { FIRE, WATER };
ENUMERATORS(Kind, FIRE, WATER)

TEST(NiceDictionary, MissingKeysAreNamed) {
  LogRecord log;
  const NiceDictionary<int, float> numbers;
  try {
    numbers.at(7);
    FAIL();
  } catch (const NiceKeyNotFoundException<int>& failure) {
    EXPECT_EQ(failure.Key, 7);
    EXPECT_THAT(failure.what(), StartsWith("7 - "));
  }
  EXPECT_THROW((NiceDictionary<std::string, int>().at("")), NiceKeyNotFoundException<std::string>);
  EXPECT_THROW((NiceDictionary<Kind, int>().at(Kind::WATER)), std::out_of_range);
  EXPECT_THAT(log.lines, ElementsAre("nice dictionary catch1 key=7", "Key/ID Not Found: '7'",  //
                                     "nice dictionary catch1 key=", "Key/ID Not Found: '(empty key/ID)'",
                                     "nice dictionary catch1 key=WATER", "Key/ID Not Found: 'WATER'"));
}

TEST(NiceDictionary, AddingKeepsTheFirstValueAndAssigningReplacesIt) {
  LogRecord log;
  NiceDictionary<std::string, int> ids{{"b", 1}, {"a", 2}};
  // The reference outlives the later writes. It reads 2 after the refused Add and 4 after the
  // assignment and the insertion of "c", so assigning writes into the existing slot and inserting
  // must not move stored values.
  int& kept = ids.at("a");
  // Adding a present key logs one error and returns without throwing.
  ids.Add("a", 3);
  EXPECT_EQ(kept, 2);
  ASSERT_EQ(log.lines.size(), 1u);
  EXPECT_THAT(log.lines[0], StartsWith("Key/ID already exists error: 'a' \n"));

  EXPECT_FALSE(ids.insert_or_assign("a", 4).second);
  EXPECT_TRUE(ids.insert_or_assign("c", 5).second);
  EXPECT_EQ(kept, 4);
  EXPECT_THAT(ids, ElementsAre(Pair("b", 1), Pair("a", 4), Pair("c", 5)));
  EXPECT_EQ(log.lines.size(), 1u);
}

TEST(NiceDictionary, KeepsItsOrderThroughRemovalsAndCopies) {
  NiceDictionary<std::string, int> original;
  for (int i = 0; i < 100; ++i) original.Add(std::to_string(i), i);
  // Leaves "0", "1" and "2". erase returns how many entries went, hence 0 for the repeated "3"
  // below.
  for (int i = 3; i < 100; ++i) EXPECT_EQ(original.erase(std::to_string(i)), 1u);
  EXPECT_EQ(original.erase("3"), 0u);

  NiceDictionary copy = original;
  // The first entry is "0", so erasing it and adding it again sends that key to the end: 1, 2, 0.
  copy.erase(copy.begin());
  copy.Add("0", 9);
  const NiceDictionary moved = std::move(copy);
  EXPECT_THAT(moved, ElementsAre(Pair("1", 1), Pair("2", 2), Pair("0", 9)));
  // Iteration alone would not show that lookup by key still works after the copy and the move.
  EXPECT_EQ(moved.at("0"), 9);
  original = moved;
  // Clearing the assigned dictionary must not reach its source, so assignment has to copy the
  // entries instead of sharing them.
  original.clear();
  EXPECT_FALSE(original.contains("0"));
  EXPECT_TRUE(moved.contains("0"));
}

TEST(NiceDictionary, NullKeysAreRefused) {
  LogRecord log;
  NiceDictionary<std::shared_ptr<int>, int> objects;
  EXPECT_THROW(objects.Add(nullptr, 1), std::invalid_argument);
  // Add throws without logging, so the three lines expected at the end come from the two calls
  // that follow.
  EXPECT_TRUE(log.lines.empty());
  EXPECT_THROW(objects.insert_or_assign(nullptr, 1), NiceArgumentException<std::shared_ptr<int>>);
  EXPECT_THROW(objects.at(nullptr), std::exception);
  EXPECT_TRUE(objects.empty());
  EXPECT_THAT(log.lines, ElementsAre("Argument Exception (Key/ID problem): (null)",
                                     "nice dictionary catch2 key=", "a key can't be null"));
}

TEST(NiceDictionary, IsAMapToStoredFiles) {
  const engine::Type& type = engine::TypeOf<NiceDictionary<std::string, float>>();
  ASSERT_EQ(type.kind, engine::Kind::MAP);
  NiceDictionary<std::string, float> bonuses;
  // insert returns an untyped pointer to the stored value, so the cast must name the map's value
  // type. The keys go in unsorted, which lets "TALL FIRE " prove that visit keeps insertion order.
  for (const std::string key : {"TALL", "FIRE"}) *static_cast<float*>(type.insert(&bonuses, &key)) += 1;
  std::string written;
  type.visit(&bonuses, [&](const void* key, const void*) { written += *static_cast<const std::string*>(key) + " "; });
  EXPECT_EQ(written, "TALL FIRE ");
}

TEST(ImmutableDictionary, VariantsLeaveTheirSourceAlone) {
  const ImmutableDictionary<int, float> medics{{1, 0.5f}, {2, 1}};
  // The value of 1 goes from 0.5 to 2, 2 is carried over and 3 is new, while medics still throws
  // for 3.
  const auto doctors = ImmutableDictionary(medics).SetValue(1, 2).SetValue(3, 4);
  EXPECT_EQ(doctors[1], 2);
  EXPECT_EQ(doctors[2], 1);
  EXPECT_EQ(doctors[3], 4);
  EXPECT_EQ(medics[1], 0.5f);
  EXPECT_THROW(medics[3], std::out_of_range);
}

}  // namespace
}  // namespace corvantis
