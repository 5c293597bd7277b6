// A test fails when the game asks for a text that is nowhere, also for one whose key is joined from parts.
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "core/text/lxmanager.h"
#include "core/text/missingtext.h"
#include "engine/files/folders.h"
#include "support/datafolder.h"

namespace {

constexpr size_t MOST_OF_A_TEST = 1000;  // texts that it writes itself, and may leave to the next one

class MissingTexts : public testing::EmptyTestEventListener, public engine::Subscriber {
 public:
  MissingTexts() { corvantis::OnTextMissing.Add(this, &MissingTexts::OnTextMissing); }

 private:
  void OnTestStart(const testing::TestInfo&) override { keys_.clear(); }

  void OnTextMissing(std::string_view key) {
    const bool hasTheGamesTexts =
        engine::GameFolders().data == DataFolder() && corvantis::LXManager::LocDict().size() > MOST_OF_A_TEST;
    if (hasTheGamesTexts && !MayBeMissing(key) && keys_.emplace(key).second)
      ADD_FAILURE() << "There is no text \"" << key << '"';
  }

  // Tests write incidents and letters without texts; those of the game's own are tried with their content. The console
  // looks up whatever it is given.
  static bool MayBeMissing(std::string_view key) {
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    return !key.starts_with("text.") || (test && test->test_suite_name() == std::string_view("Commands"));
  }

  std::set<std::string, std::less<>> keys_;
};

const bool listens = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new MissingTexts);
  return true;
}();

}  // namespace
