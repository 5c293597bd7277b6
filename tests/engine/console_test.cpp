/*
 * Runs, completes and echoes typed lines on a console with two commands. What a command returns
 * goes to the log, where the fixture's listener catches it, so a test reads the outcome of a run
 * from the last message.
 */
#include "engine/console/console.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/log.h"

namespace engine {
namespace {

using testing::ElementsAre;

enum class Sky { CLEAR, RAIN };
ENUMERATORS(Sky, CLEAR, RAIN)

struct ConsoleTest : testing::Test {
  ConsoleTest() {
    console.Add("GiveMoney", "Adds money.", [](int amount, std::string why) { return why + std::to_string(amount); });
    console.Add("SetSky", "", [](Sky sky) { return sky == Sky::RAIN ? "wet" : std::string("dry"); });
  }

  std::string last;
  // The listener writes into last, which is declared before it and so outlives it.
  const LogListener listener = ListenToLog([this](const LogMessage& message) { last = message.text; });
  Console console;
};

TEST_F(ConsoleTest, RunsCommandsWhoseArgumentsFit) {
  EXPECT_TRUE(console.Run("GiveMoney 50 \"two words\""));
  EXPECT_EQ(last, "two words50");
  EXPECT_TRUE(console.Run("SetSky RAIN"));
  EXPECT_EQ(last, "wet");
  // In turn: too few arguments, a word for a number, an unknown enumerator, an unknown command and
  // one argument too many.
  for (const char* wrong : {"GiveMoney", "GiveMoney much x", "SetSky SNOW", "Hidden", "GiveMoney 1 2 3"})
    EXPECT_FALSE(console.Run(wrong)) << wrong;
  EXPECT_TRUE(console.Run("  # a remark"));
  // Only the description "Adds money." holds this word, so the search covers descriptions and
  // ignores case.
  EXPECT_TRUE(console.Run("find adds"));
  EXPECT_THAT(last, testing::StartsWith("GiveMoney"));
  console.Remove("SetSky");
  EXPECT_FALSE(console.Run("SetSky RAIN"));
}

TEST_F(ConsoleTest, CompletesCommandsAndArguments) {
  console.SetCompanion("GiveMoney", 1, [] { return Console::Texts{"gift", "bug fix", "bug hunt", "kä", "kö"}; });
  EXPECT_THAT(console.Candidates("SetSky "), ElementsAre("CLEAR", "RAIN"));
  // Several matches complete only as far as they agree. "bug fix" and "bug hunt" share "bug ",
  // whose space calls for an opening quote. "kä" and "kö" also share the first byte of their last
  // letter in UTF-8, but half a letter must not be added.
  const std::pair<const char*, const char*> cases[] = {
      {"sets", "SetSky "},
      {"SetSky r", "SetSky RAIN "},
      {"SetSky RAIN ", "SetSky RAIN "},
      {"GiveMoney 5 g", "GiveMoney 5 gift "},
      {"GiveMoney 5 b", "GiveMoney 5 \"bug "},
      {"GiveMoney 5 \"bug h", "GiveMoney 5 \"bug hunt\" "},
      {"GiveMoney 5 k", "GiveMoney 5 k"},
  };
  for (const auto& [typed, completed] : cases) EXPECT_EQ(console.Completed(typed), completed);
}

TEST_F(ConsoleTest, ConfidentialArgumentsAreNotEchoed) {
  Console::Command logIn("LogIn", "", [](std::string, std::string) {});
  logIn.parameters[1].confidential = true;
  console.Add(logIn);
  EXPECT_EQ(console.Echo("LogIn ada open sesame"), "LogIn ada …");
  // This name differs in case and so is unknown; what follows might belong to a mistyped command
  // and is hidden whole.
  EXPECT_EQ(console.Echo("Login ada sesame"), "Login …");
  EXPECT_EQ(console.Echo("SetSky RAIN"), "SetSky RAIN");
}

}  // namespace
}  // namespace engine
