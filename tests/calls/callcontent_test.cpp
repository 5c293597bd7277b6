// The calls that the game ships with.
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "calls/scenarioconversations.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "content/calls/callids.h"
#include "core/collections/random.h"
#include "core/text/languagetexts.h"
#include "engine/files/folders.h"
#include "onsite/stage/stagecatalogue.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/callgame.h"
#include "support/complaints.h"
#include "support/verifyscripts.h"

namespace corvantis {
namespace {

struct CallContent : testing::Test, CallGame {
  // The city has every kind of place that calls name. The story's calls name the family.
  CallContent() : CallGame("newport") {
    LevelData& level = *Game().levelData;
    level.campaignData.wife = level.campaignData.daughter = level.boss;
  }

  // Limits for the random search: a call whose lines or best score aren't met within them fails
  // its test instead of running on.
  static constexpr int MOST_WALKS = 200, MOST_TALKS = 2000;
  using Counts = std::map<std::string, int>;

  // Takes the answer that was taken least, so that few walks reach all lines.
  void Walk(const std::string& id, const std::string& opening, Counts& said) {
    // About three turns in ten take a random answer, the others the line said least in earlier
    // walks. As the counts stand still during a walk, the random turns are what leads it out of a
    // circle of equally rare lines.
    const auto call = Talk(id, opening, [&](const std::vector<std::string>& offered) {
      return RandomFraction() < 0.3f ? offered[0]
                                     : std::ranges::min(offered, {}, [&](const auto& line) { return said[line]; });
    });
    // A line counts as said when something led to it or the walk began there.
    for (const auto& [lineId, line] : call->conversationElements)
      said[lineId] += line->cameHereFrom || lineId == opening;
  }

  // `choose` is given the answers in any order.
  std::shared_ptr<Conversation> Talk(const std::string& id, const std::string& opening, const auto& choose) {
    const auto call = PickUp({.id = id, .firstElementId = opening, .test = true});
    // Ends when the call stops rolling, so a circle without a way out would show as a test that
    // doesn't finish.
    while (call->rolling) {
      std::vector<std::string> offered = Offered();
      // Makes offered[0] a random choice for the callers and lets ties in their min fall
      // differently from turn to turn.
      Shuffle(offered);
      Answer(choose(offered));
    }
    // However it went, a finished call has its place, a time at which the place is set, or a scene
    // that is over.
    EXPECT_TRUE(call->isLocationSet || call->timeToSetLocation > 0 || call->incidentScene->HasEnded()) << id;
    ClearMap();
    return call;
  }

  static void ClearMap() {
    // Goes through a copy, because LeaveMap may take incidents out of the list. The duty time then
    // returns to 0, so that the many calls of a test don't use it up.
    for (const auto& incident : std::vector(Game().incidentList)) incident->LeaveMap();
    TimeController::SetTimeSinceDutyStart(0);
  }

  // Ends the call before a line is answered. The scene comes back as a shared pointer and so
  // outlives the conversation.
  std::shared_ptr<IncidentScene> CutOff(const std::string& id) {
    const auto call = PickUp({.id = id, .test = true});
    Line().EndConversation();
    ClearMap();
    return call->incidentScene;
  }

  // Mostly asks all there is to ask, and says nothing that costs points.
  static std::string GoodAnswer(const std::vector<std::string>& offered) {
    // Finds scripts that subtract, such as opinionOnSuccess += -1, that set the value outright, or
    // that call Action(hangup.
    static const std::regex loss(R"(opinionOnSuccess (\+= -|= )|Action\(hangup)");
    const auto isLoss = [](const std::string& id) {
      return std::regex_search(Line().currentConv->GetElementByID(id)->actionOnEnd.raw, loss);
    };
    // False sorts before true, so min takes the first harmless answer in shuffled order, or the
    // first of all when each one costs. One turn in five is left to chance, to reach what lies
    // behind a costly line.
    return RandomFraction() < 0.2f ? offered[0] : std::ranges::min(offered, {}, isLoss);
  }

  // One that earns all that the call can bring, if there is any.
  std::shared_ptr<Conversation> BestTalk(const std::string& id) {
    // Chance decides which talk finds everything, so this tries again until the score equals the
    // maximum exactly. Null tells that no talk did.
    for (int talk = 0; talk < MOST_TALKS; ++talk) {
      const auto call = Talk(id, "1", GoodAnswer);
      if (call->incidentScene->OpinionOnSuccess() == call->incidentScene->maximumOpinionEffect) return call;
    }
    return nullptr;
  }

  // Events begin their calls at lines such as "1alt".
  static std::string AnyOpening(const IncidentType& call) {
    // Takes 1, 1alt and 1_alt but not 12 or 1a, since at least three letters must follow.
    static const std::regex opening("1(_?[a-z]{3,})?");
    std::vector<std::string> openings;
    for (const auto& line : call.dialog->options)
      if (std::regex_match(line.id, opening)) openings.push_back(line.id);
    return RandomElement(openings);
  }

  // Reminders and onarrive are left out, so a walk needn't reach them.
  static std::vector<std::string> LinesNotSaid(const IncidentType& call, Counts& said) {
    std::vector<std::string> left;
    for (const auto& line : call.dialog->options)
      if (!said[line.id] && !line.id.starts_with("reminder") && line.id != "onarrive") left.push_back(line.id);
    return left;
  }

  // Collects the keys that a language file must hold: the title, which for a call named fire is
  // incident.fire.fire, then its lines, its reports and the items of its scenes. Reports come from
  // the type's list and from the scripts, and the set keeps a name found in both once.
  static std::set<std::string> KeysOfCall(const IncidentInstance& call) {
    const std::string prefix = "incident." + call.type->id + ".";
    std::set<std::string> keys = {prefix + call.type->id};
    for (const auto& [id, line] : call.conversation->conversationElements) {
      if (id != "back") keys.insert(prefix + "dialog." + id);
      static const std::regex report(R"(AddAAR\((\w+))");
      const std::string& script = line->actionOnEnd.raw;
      // A script may add several reports, so the iterator goes through all matches; group 1 is the
      // name after the bracket.
      for (std::sregex_iterator found(script.begin(), script.end(), report), end; found != end; ++found)
        keys.insert(prefix + "aar." + found->str(1));
    }
    for (const auto& report : call.type->aar.items) keys.insert(prefix + "aar." + report.id);
    for (const auto& scene : call.scenes)
      for (const auto& item : scene->onsiteItems) keys.insert(scene->GetLocKeyPart() + "." + item->id);
    return keys;
  }

  // As a member it starts after CallGame has been built and listens until the test is over. A
  // complaint in the log thus fails a test that doesn't look for it.
  const engine::LogListener complaints = engine::ListenToLog(
      [](const engine::LogMessage& message) { EXPECT_FALSE(IsComplaint(message)) << message.text; });
};

TEST_F(CallContent, EveryLineCanBeReachedAndEveryWayEnds) {
  StartQuietDuty();
  // An empty list would let the loop below pass without checking a call.
  ASSERT_THAT(GetAllCallsIds(true), testing::Not(testing::IsEmpty()));
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto type = Game().conversations->TryToLoadConversation(id);
    ASSERT_TRUE(type && type->dialog) << id;
    Counts said;
    // Stops as soon as no line is left, so the full 200 walks go to calls with lines that are hard
    // to reach.
    for (int walk = 0; walk < MOST_WALKS && !LinesNotSaid(*type, said).empty(); ++walk)
      Walk(id, AnyOpening(*type), said);
    EXPECT_THAT(LinesNotSaid(*type, said), testing::IsEmpty()) << id;
  }
}

TEST_F(CallContent, HangingUpAtOnceEarnsLessThanTheBestTalk) {
  StartQuietDuty();
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto scene = CutOff(id);
    // Equal values would mean that talking earns nothing.
    EXPECT_LT(scene->OpinionOnSuccess(), scene->maximumOpinionEffect) << id;
    EXPECT_TRUE(BestTalk(id)) << id;
  }
}

TEST_F(CallContent, TheBestTalkReachesTheGoalOfTheStoryThatCountsIt) {
  StartQuietDuty();
  const std::regex counted(R"(CheckCountOfCorrectAnswerInCall\((\w+)\))");
  const std::string& path = Config::instance().devConfig.storyModulesConfig->freegame.StoryModulesPath;
  const auto stories = StoryModuleListData::FromStreamingAssets(path);
  int met = 0;
  for (const auto& story : stories->storyModules)
    for (const auto& objective : story->objectives) {
      std::smatch id;
      if (!std::regex_search(objective->progressCheckFunction, id, counted)) continue;
      const auto talk = BestTalk(id.str(1));
      // The talk with the best opinion must also hold enough right answers. The goal is kept as
      // text and read as a number, and null is tested first, as BestTalk may find nothing.
      EXPECT_TRUE(talk && talk->amountOfCorrectAnswer >= std::stof(objective->goalDefinition)) << story->id;
      ++met;
    }
  EXPECT_GT(met, 0);
}

TEST_F(CallContent, EverythingHasItsTextsAndEveryScriptIsSound) {
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto call = Game().conversations->LoadConversationByID(id, false);
    ASSERT_TRUE(call) << id;
    EXPECT_TRUE(call->conversation->GetElementByID("reminder")) << id;
    VerifyScripts(*call);
    for (const std::string language : {"en-US", "de-DE"}) {
      StringNiceDictionary texts;
      engine::Problems problems;
      ReadTexts(GetCallFolder(id) / "lang" / (language + ".txt"), texts, problems);
      // Problems of the text file go to the log, where the complaints listener can turn them into
      // failures.
      engine::Log(problems);
      for (const std::string& key : KeysOfCall(*call)) EXPECT_TRUE(texts.contains(key)) << language << " lacks " << key;
    }
  }
}

TEST_F(CallContent, WhatIsSaidHasItsClip) {
  // Removes remarks in round brackets, everything from the first curly bracket to the last, and
  // all signs. A line such as (coughs) ... leaves nothing and needs no clip.
  const std::regex unspoken(R"(\([^)]*\)|\{.*\}|\W)");
  for (const std::string& id : GetAllCallsIds(true)) {
    StringNiceDictionary texts;
    engine::Problems problems;
    ReadTexts(GetCallFolder(id) / "lang/en-US.txt", texts, problems);
    std::vector<std::string> lines = {"0"};  // the background
    for (const auto& line : Game().conversations->TryToLoadConversation(id)->dialog->options)
      if (const std::string key = "incident." + id + ".dialog." + line.id;
          texts.contains(key) && !std::regex_replace(texts.at(key), unspoken, "").empty())
        lines.push_back(line.id);
    for (const std::string& line : lines)
      EXPECT_TRUE(exists(engine::GameFolders().data / "Audio/Calls" / (id + "_" + line + ".ogg"))) << id << ' ' << line;
  }
}

// The voice says "this address" in English, and only where something leads up to it. "Hinter Hauptstraße 5" is no
// German.
TEST_F(CallContent, AnAddressFitsIntoItsSentence) {
  // English fails where the address opens the text or follows the end of a sentence or a bracket,
  // German where one of these prepositions stands right before it, in capitals or not.
  const std::pair<std::string, std::regex> misfits[] = {
      {"en-US", std::regex(R"((^|[.!?)] )\[\[ADDRESS)")},
      {"de-DE", std::regex(R"(\b(an|auf|bei|gegenüber|hinter|in|nahe|neben|über|unter|von|vor|zu) \[\[ADDRESS)",
                           std::regex::icase)}};
  for (const std::string& id : GetAllCallsIds(true))
    for (const auto& [language, misfit] : misfits) {
      StringNiceDictionary texts;
      engine::Problems problems;
      ReadTexts(GetCallFolder(id) / "lang" / (language + ".txt"), texts, problems);
      for (const auto& [key, text] : texts) EXPECT_FALSE(std::regex_search(text, misfit)) << key << ": " << text;
    }
}

TEST_F(CallContent, WhoLivesUpstairsHasAStairwell) {
  // Finds an address with a floor after it, as in [[ADDRESS]], on the third floor; signs and
  // spaces may lie between.
  const std::regex upstairs(R"(\[\[ADDRESS\]\]\W*(on the )?(second|third|fourth|sixth) floor)", std::regex::icase);
  int met = 0;
  for (const std::string& id : GetAllCallsIds(true)) {
    StringNiceDictionary texts;
    engine::Problems problems;
    ReadTexts(GetCallFolder(id) / "lang/en-US.txt", texts, problems);
    const auto isUpstairs = [&](const auto& text) { return std::regex_search(text.second, upstairs); };
    // A call without such a text may use any background, Home included.
    if (std::ranges::none_of(texts, isUpstairs)) continue;
    const IncidentSceneTemplate& scene = Game().conversations->TryToLoadConversation(id)->scenes.at(0);
    EXPECT_NE(StageCatalogue::Get().Background(scene.onsiteBackgroundId).id, "Home") << id;
    ++met;
  }
  EXPECT_GT(met, 0);
}

TEST(EmergencyNumber, TheOperatorAnswersWithThatOfTheCountry) {
  for (const auto& [city, number] : {std::pair("oswego", "911,"), {"liechtenstein", "112,"}}) {
    CallGame game(city);
    game.StartQuietDuty();
    // The number in the id c_911_hot_car is no guide: in liechtenstein this call too must open
    // with 112.
    for (const char* id : {"c_cellar_stairs", "c_911_hot_car"}) {
      const auto call = game.Game().conversations->LoadConversationByID(id, false);
      // The comma belongs to the expected start, so a longer number wouldn't pass.
      EXPECT_THAT(call->conversation->GetElementByID("1")->text, testing::StartsWith(number)) << id;
    }
  }
}

}  // namespace
}  // namespace corvantis
