#include "engine/console/console.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/log.h"

namespace engine {
namespace {

using testing::ElementsAre;
constexpr uint32_t CHEAT = 2;

enum class Sky { CLEAR, RAIN };
ENUMERATORS(Sky, CLEAR, RAIN)

struct Cheats : Subscriber {
  static constexpr const char* typeName = "Cheats";
  static void Describe(Members<Cheats>& m) {
    m.Function("GiveMoney", &Cheats::GiveMoney, CHEAT, "Adds money.").Function("SetSky", &Cheats::SetSky, CHEAT);
    m.Function("Hidden", &Cheats::Hidden);
  }
  int GiveMoney(int amount, std::string reason) {
    why = reason;
    return money += amount;
  }
  void SetSky(Sky to) { sky = to; }
  void Hidden() {}
  int money = 0;
  std::string why;
  Sky sky = Sky::CLEAR;
};

TEST(Console, RunsAndCompletesTypedCommandsWhileTheirObjectLives) {
  SetTerminalLogLevel(static_cast<LogLevel>(9));
  std::string last;
  const auto listener = ListenToLog([&](const LogMessage& message) { last = message.text; });
  Console console;
  auto cheats = std::make_unique<Cheats>();
  EXPECT_THAT(console.Register(*cheats, CHEAT), ElementsAre("GiveMoney", "SetSky"));
  EXPECT_TRUE(console.Run("GiveMoney 50 \"two words\""));
  EXPECT_EQ(last, "50");
  EXPECT_EQ(cheats->why, "two words");
  EXPECT_TRUE(console.Run("SetSky RAIN"));
  EXPECT_EQ(cheats->sky, Sky::RAIN);
  for (const char* wrong : {"GiveMoney", "GiveMoney much x", "SetSky SNOW", "Hidden", "GiveMoney 1 2 3"})
    EXPECT_FALSE(console.Run(wrong)) << wrong;
  EXPECT_TRUE(console.Run("  # a remark"));
  EXPECT_THAT(console.Complete("S"), ElementsAre("SetSky"));
  EXPECT_THAT(console.Complete("SetSky "), ElementsAre("CLEAR", "RAIN"));
  console.SetCompanion("GiveMoney", 1, [] { return std::vector<std::string>{"gift", "bug"}; });
  EXPECT_THAT(console.Complete("GiveMoney 5 g"), ElementsAre("gift"));
  cheats.reset();
  EXPECT_FALSE(console.Run("SetSky RAIN"));
  SetTerminalLogLevel(LogLevel::INFO);
}

}  // namespace
}  // namespace engine
