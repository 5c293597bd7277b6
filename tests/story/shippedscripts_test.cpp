// The scripts of all stories that ship: a campaign's, free play's and the scenarios'. Some run only for who loses.
#include <gtest/gtest.h>

#include <filesystem>

#include "script/expr.h"
#include "script/parser.h"
#include "story/objectives/genericobjective.h"
#include "story/objectives/objectivefunclibrary.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/datafolder.h"

namespace corvantis {
namespace {

void ExpectSound(const Scope& scope, std::initializer_list<std::string> scripts) {
  for (const std::string& script : scripts) try {
      if (!script.empty()) ParseScript(script)->Verify(scope);
    } catch (const std::exception& failure) {
      ADD_FAILURE() << "When the game comes to \"" << script << "\" it will fail: " << failure.what();
    }
}

void CheckScripts(const std::shared_ptr<StoryModule>& module) {
  SCOPED_TRACE("storyModule " + module->id);
  const engine::Value story = engine::Value::Of(module);
  ExpectSound({story}, {module->actionOnStart, module->actionOnSuccess, module->actionOnFail});
  for (const DutyScriptSpecification& script : module->execSpecification) ExpectSound({story}, {script.expr});
  if (const auto& offer = module->freegameSpecification)
    ExpectSound({engine::Value::Of(std::make_shared<ObjectiveFuncLibrary>()), story}, {offer->ActiveIf});
  for (const auto& objective : module->objectives) {
    SCOPED_TRACE("objective " + objective->id);
    const engine::Value measures = engine::Value::Of(std::make_shared<ObjectiveFuncLibrary>(objective));
    ExpectSound({measures, engine::Value::Of(objective)},
                {objective->progressCheckFunction, objective->goalDefinition, objective->goalModifier});
    ExpectSound({measures, story}, {objective->actionOnComplete, objective->actionOnFail});
  }
}

TEST(ShippedStories, EveryScriptCanRun) {
  int stories = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder() / "Story_Module"))
    if (file.path().extension() == ".xml") {
      SCOPED_TRACE(file.path());
      const auto story = StoryModuleListData::FromFile(file.path());
      ASSERT_TRUE(story);
      for (const auto& module : story->storyModules) CheckScripts(module);
      ++stories;
    }
  EXPECT_GE(stories, 9);
}

}  // namespace
}  // namespace corvantis
