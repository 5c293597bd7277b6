/*
 * Sets single values inside an object by a dotted path and a text, then reads them back as text. A
 * step in the path names a member, a place in a list or a key of a map. The table holds one write
 * per line, and each is tried on Settings of its own, so no write affects the next.
 */
#include "engine/data/path.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/base/math.h"

namespace engine {
namespace {

struct Section {
  static constexpr const char* typeName = "TestSection";
  static void Describe(Members<Section>& m) {
    m("seed", &Section::seed)("weights", &Section::weights)("area", &Section::area)("bonuses", &Section::bonuses);
    // The value is worked out from seed: setting 10 stores 5, and reading gives 10 again. fixed
    // has no setter, so writing to it is refused.
    m.Property(
        "twice", [](Section* s) { return s->seed * 2; }, [](Section* s, int twice) { s->seed = twice / 2; });
    m.Property("fixed", [](Section*) { return 1; });
  }
  int seed = 1;
  std::vector<float> weights{1, 2};
  Rect area;
  std::map<std::string, int> bonuses{{"SPEED", 3}};
};
struct Settings {
  static constexpr const char* typeName = "TestSettings";
  static void Describe(Members<Settings>& m) { m("incidents", &Settings::incidents)("other", &Settings::other); }
  std::shared_ptr<Section> incidents = std::make_shared<Section>();
  std::shared_ptr<Section> other;
};

TEST(Path, ReadsAndWritesOneValue) {
  struct Case {
    const char *path, *text, *after;  // null: refused
  };
  // weights.2 is one past the end and POWER is no key yet: neither the list nor the map grows by
  // such a write. A whole list can be replaced, though. other is null, so no path leads through
  // it.
  const Case cases[] = {
      {"incidents.seed", "5", "5"},
      {"incidents.seed", "five", nullptr},
      {"incidents.twice", "10", "10"},
      {"incidents.fixed", "2", nullptr},
      {"incidents.weights.1", "0.5", "0.5"},
      {"incidents.weights.2", "1", nullptr},
      {"incidents.weights", "[3,4.5]", "[3,4.5]"},
      {"incidents.area", R"({"width":7})", R"({"x":0,"y":0,"width":7,"height":0})"},
      {"incidents.area", "wide", nullptr},
      {"incidents.area", R"({"wide":7})", nullptr},
      {"incidents.bonuses.SPEED", "4", "4"},
      {"incidents.bonuses.POWER", "4", nullptr},
      {"incidents.sed", "5", nullptr},
      {"other.seed", "5", nullptr},
      {"incidents.seed.deeper", "5", nullptr},
      {"", "5", nullptr},
  };
  for (const Case& c : cases) {
    Settings settings;
    const Value object = Value::Of(settings);
    if (!c.after) {
      EXPECT_THROW(SetAt(object, c.path, c.text), std::invalid_argument) << c.path;
      continue;
    }
    SetAt(object, c.path, c.text);
    EXPECT_EQ(TextAt(object, c.path), c.after);
  }
}

}  // namespace
}  // namespace engine
