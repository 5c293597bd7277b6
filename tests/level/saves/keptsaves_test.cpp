// Games that earlier versions saved. Never mend these files: mend the loading.
#include <gmock/gmock.h>
#include <zlib.h>

#include <boost/algorithm/string/replace.hpp>

#include "engine/files/file.h"
#include "level/saves/gamesaves.h"
#include "staff/squad.h"
#include "story/storymodule.h"
#include "support/dutygame.h"
#include "ui/state/managementcontroller.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// Returns the text of a gzip file. The unique_ptr closes it on return and skips gzclose for a null
// handle; reading from a null handle fails at once, so a missing file gives an empty string.
std::string Unpacked(const std::filesystem::path& file) {
  const std::unique_ptr<gzFile_s, int (*)(gzFile)> packed(gzopen(file.c_str(), "rb"), gzclose);
  std::string text;
  char part[1 << 16];
  // gzread gives the number of bytes read, 0 at the end and a negative number on failure, so both
  // end the loop. Only that many bytes are appended, because the last part rarely fills the
  // buffer.
  for (int size; (size = gzread(packed.get(), part, sizeof part)) > 0;) text.append(part, size);
  return text;
}

// What a save must show right after loading; squads is also the number of units expected on the
// map.
struct KeptSave {
  const char* file;
  int dutyNumber, money;
  size_t squads;
};
constexpr KeptSave KEPT_SAVES[] = {
    {"0.1-campaign.json.gz", 11, 21165, 12},
    {"0.1-free.json.gz", 4, 35053, 13},
};

// Puts the text among the player's own saves and loads it from there, so that it takes the usual
// way in. The false asks for no backup, which could otherwise stand in for a save that no longer
// loads.
void Load(DutyGame& game, const std::string& save) {
  const auto path = GameSaves::GetSavePath("Save_kept");
  engine::WriteFile(path, save);
  LoadSave(path, false);
  game.Frames(1);
  game.EnterGame();
}

TEST(KeptSaves, LoadAndArePlayedOn) {
  for (const KeptSave& kept : KEPT_SAVES) {
    SCOPED_TRACE(kept.file);
    DutyGame game("");
    Load(game, Unpacked(std::filesystem::path("tests/saves") / kept.file));
    EXPECT_EQ(game.Level().dutyNumber, kept.dutyNumber);
    EXPECT_EQ(game.Level().money, kept.money);
    // This must stop the test, since the loop below uses the count as an index into both lists.
    ASSERT_EQ(game.Game().unitList.size(), kept.squads);
    // Units stand in the reverse order of the squads: with 12 squads, unit 0 belongs to squad 11
    // and unit 11 to squad 0.
    for (size_t i = 0; i < kept.squads; ++i)
      EXPECT_EQ(game.Game().unitList[i]->squad, game.Level().squads[kept.squads - 1 - i]);
    EXPECT_TRUE(std::ranges::any_of(game.Level().storyModulesList, &StoryModule::IsInProgress));

    game.StartDuty();
    game.PlayFor(300);
    game.Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
    // Finishing the duty moves the career on by exactly one, from 11 to 12 in the first save.
    EXPECT_EQ(game.Level().dutyNumber, kept.dutyNumber + 1);
    EXPECT_THAT(game.errors, testing::IsEmpty());
  }
}

TEST(KeptSaves, WhoOnlyLooksRoundInOneHasDoneNothing) {
  for (const KeptSave& kept : KEPT_SAVES) {
    SCOPED_TRACE(kept.file);
    DutyGame game("", Screens::ALL);
    std::string save = Unpacked(std::filesystem::path("tests/saves") / kept.file);
    // Changed before loading, so the comparison below is with this text and not with the packed
    // one.
    boost::replace_all(save, R"("wasAddedToList":true)", R"("wasAddedToList":false)");
    Load(game, save);
    // The text must be kept byte for byte. Comparing inside EXPECT_TRUE keeps a failure from
    // printing two whole saves.
    EXPECT_TRUE(GameSaves::LastLevelDataSave() == save) << "for a bug report";
    ManagementPanels& panels = ManagementController::Current().panels;
    // Going through the enumerators brings in a newly added panel without a change here.
    for (const engine::Enumerator& panel : EnumeratorsOf(InfoType{})) {
      panels.ToggleInfoPanel(static_cast<InfoType>(panel.value));
      game.Wait(0.5);
      if (panels.CurrentInfo() == InfoType::MAIL) game.Click("mailHead#1");
    }
    for (const engine::Enumerator& shop : EnumeratorsOf(ShopType{})) {
      panels.ToggleShop(static_cast<ShopType>(shop.value));
      game.Wait(0.5);
    }
    // Had looking round counted as a change, this would write a save of its own, and the last save
    // would no longer be the one loaded.
    GameSaves::AutosaveChanges();
    EXPECT_EQ(GameSaves::GetLastSavePath(), GameSaves::GetSavePath("Save_kept")) << "for Continue";
  }
}

// By the version that saved them, careers end with another level, or have passed days on which others gain one.
TEST(KeptSaves, EachCareerGoesOnWithTheNextLevelUpToTheLast) {
  // Level and coming rises must add up to 26. The last career has level 23 and 100 duties behind
  // it, so three rises are left, on duties 104, 108 and 112.
  const struct {
    int duties, level;
    const char* days;
    bool hasSecondYear;
    int nextLevel, lastLevel;  // the duties after which they come
  } careers[] = {{60, 11, "3,6,9,12,15,18,21,24,27,30", false, 61, 133},
                 {41, 8, "40,44,48,52,56,60", true, 44, 112},
                 {100, 13, "40,44,48,52,56,60", true, 101, 149},
                 {100, 23, "40,44,48,52,56,60,64,68,72,76,80,84,88,92,96,100,104,108,112", true, 104, 112}};
  DutyGame game("");
  for (const auto& career : careers) {
    SCOPED_TRACE(career.duties);
    std::string save = Unpacked("tests/saves/0.1-free.json.gz");
    // Changes the first match only. A text that isn't found makes std::string::replace throw, so a
    // wrong pattern can't pass unnoticed.
    const auto replace = [&](std::string_view before, const std::string& now) {
      save.replace(save.find(before), before.size(), now);
    };
    replace("\"dutyNumber\":4", "\"dutyNumber\":" + std::to_string(career.duties));
    replace("\"currentSMLevel\":2", "\"currentSMLevel\":" + std::to_string(career.level));
    replace("3,6,9,12,15,18,21,24,27,30", career.days);
    // Put in front of the first module, hence the comma at its end. Only the id is given; loading
    // has to supply the rest.
    if (career.hasSecondYear) replace("\"storyModulesList\":[", R"("storyModulesList":[{"id":"sm_contract"},)");
    Load(game, save);

    std::vector<int> duties;
    // Gathers the duties on which a running module raises the level. Script days count from the
    // duty the module started on: day 3 of one started on duty 10 is duty 13.
    for (const auto& module : game.Level().storyModulesList)
      for (const auto& script : module->execSpecification)
        if (module->IsInProgress() && script.expr == "UpSMLevel()")
          for (const int day : script.dutyDays.days) duties.push_back(module->startedOnDutyNumber + day);
    // Rises up to and including the current duty are already part of currentSMLevel and would be
    // counted twice.
    std::erase_if(duties, [&](int duty) { return duty <= career.duties; });
    EXPECT_EQ(game.Level().currentSMLevel + std::ssize(duties), 26);
    // The duties aren't sorted, so first and last also depend on the order of the modules and of
    // their days.
    EXPECT_EQ(duties.front(), career.nextLevel);
    EXPECT_EQ(duties.back(), career.lastLevel);
  }
}

TEST(KeptSaves, ACareerOlderThanTheSecondYearReachesItAndNoStoryOfItComesSooner) {
  DutyGame game("");
  Load(game, Unpacked("tests/saves/0.1-free.json.gz"));
  // A story has come once its state is no longer UNKNOWN. Its module must be in the list even
  // before that, as the result of the search is used directly.
  const auto hasCome = [&](const char* id) {
    const auto& modules = game.Level().storyModulesList;
    return (*std::ranges::find(modules, id, &StoryModule::id))->completionState != CompletionState::UNKNOWN;
  };
  const auto playDuty = [&] {
    // Refilled before each duty, so that the cost of earlier ones has no say in how far the career
    // gets.
    game.Level().money = 1'000'000;
    game.StartDuty();
    game.Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
    game.Frames(2);
  };
  // Checked before every duty from 4 to 39, so a story that comes too soon fails with the number
  // of that duty.
  while (game.Level().dutyNumber < 40) {
    ASSERT_FALSE(hasCome("sm_fp_admiral") || hasCome("sm_week_storm")) << game.Level().dutyNumber;
    playDuty();
  }
  EXPECT_TRUE(hasCome("sm_fp_admiral") && hasCome("sm_week_storm"));
  while (game.Level().dutyNumber < 42) playDuty();
  EXPECT_TRUE(hasCome("sm_contract"));
  EXPECT_THAT(game.errors, testing::IsEmpty());
}

}  // namespace
}  // namespace corvantis
