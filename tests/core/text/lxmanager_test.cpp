/*
 * Fills a temporary game folder with small English and German language files and checks which text
 * LXManager gives for a key, what it logs and which events it raises. Most tests choose a
 * language, ask for texts and compare them with the files or with the recorded log lines. The
 * language, the debug switches and the list of mod files are state outside the fixture, so
 * whatever a test changes there has to be put back for the next one.
 */
#include "core/text/lxmanager.h"

#include <gmock/gmock.h>

#include "core/text/autointernationalize.h"
#include "core/text/languagebutton.h"
#include "core/text/languagetexts.h"
#include "core/text/localformat.h"
#include "core/text/missingtext.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "support/logrecord.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Being a Subscriber lets the fixture itself be the owner of the handlers that tests add to
// events.
class LXManagerTest : public testing::Test, public engine::Subscriber {
 protected:
  void SetUp() override {
    // The named delimiter is needed because the text of Order ends in a bracket followed by a
    // quote, which would close a plain raw string.
    Write("languages/en-US.txt", R"json({
  "lang.en-US": "English",
  "text.descriptions.Yes": "Yes",
  "text.descriptions.Mails": "{0} mails from {1}",
  "text.descriptions.OnlyEnglish": "Tea",
  "text.descriptions.Empty": "Nothing",
  "text.descriptions.spck_unit": "Squad spck_number",
  "text.descriptions.spck_number": "7",
  "text.descriptions.spck_loop": "<spck_loop>",
  "text.descriptions.Order": "spck_unit: go! (spck_, spck_missing, spck_unit)",
  "text.descriptions.Loop": "spck_loop",
})json");
    Write("languages/de-DE.txt", R"({"lang.de-DE": "Deutsch", "text.descriptions.Yes": "Ja"})");
    // German is spread over two files, and the lookups treat them as one language. Its Empty text
    // is there but blank, which differs from a key that is not there at all.
    Write("languages/menus/de-DE.txt", R"({"text.descriptions.Empty": "", "text.descriptions.Mails": "{0} von {1}"})");
    LXManager::SetCurrentLocSet("en-US");
    // An earlier test may have left en-US as the current language, and choosing the current
    // language again is no change, so the reload is what makes sure that this folder's files are
    // read.
    LXManager::ReloadLocSet();
  }
  // The switches and marks are static and would colour or replace the texts of the next test. The
  // former folders come back here, while the temporary one still exists.
  void TearDown() override {
    LXManager::ShowMissingKeys = LXManager::debugShowKey = LXManager::debugShowShortKey = LXManager::debugTextRed =
        false;
    LXManager::keyToYelow = LXManager::nameToYelow = "";
    modLanguages.clear();
    engine::SetGameFolders(before);
  }
  void Write(const char* file, const char* text) { engine::WriteFile(folder / file, text); }

  static std::string Get(std::string key) { return LXManager::Get("text.descriptions." + key); }

  // Must stay above the next member, whose initializer already uses its path.
  TemporaryFolder folder;
  engine::Folders before = engine::SetGameFolders({folder.Path(), folder.Path()});
  LogRecord log;
};

// A blank German text counts as missing, so Empty gives the English "Nothing". The log is cleared
// after that, and two lookups of OnlyEnglish then leave one set of three lines, not two.
TEST_F(LXManagerTest, FallsBackToEnglishAndTellsSoOnce) {
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(Get("Yes"), "Ja");
  EXPECT_EQ(Get("Empty"), "Nothing");
  log.lines.clear();
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Get("OnlyEnglish"), "Tea");
  EXPECT_THAT(log.lines,
              ElementsAre("missing keyCount", "missing key=text.descriptions.OnlyEnglish", "Geting english no emty"));

  std::string text = "before";
  // TryGet asks the current language alone: the English "Tea" exists, yet the result is false and
  // the old content of the variable is wiped.
  EXPECT_FALSE(LXManager::TryGet("text.descriptions.OnlyEnglish", text));
  EXPECT_EQ(text, "");
  EXPECT_TRUE(LXManager::TryGet("text.descriptions.Yes", text));
  EXPECT_EQ(text, "Ja");
}

TEST_F(LXManagerTest, MissingTextsAreEmptyOrMarked) {
  EXPECT_EQ(LXManager::Get("nowhere"), "");
  LXManager::ShowMissingKeys = true;
  EXPECT_EQ(LXManager::Get("nowhere"), "!!UNSET KEY: nowhere!!");
  EXPECT_EQ(LXManager::GetFormat("nowhere", 1), "!!UNSET KEY: nowhere!!");
  // An empty key stays an empty text even while missing keys are being shown.
  EXPECT_EQ(LXManager::Get(""), "");
}

// Only lookups that end with no text at all raise the event. TryGet and GetLocString stay silent,
// and OnlyEnglish is found in English. Order is found too, but its token spck_missing is looked up
// as text.descriptions.spck_missing and has no text.
TEST_F(LXManagerTest, TellsWhichTextsWereAskedForInVain) {
  std::vector<std::string> missing;
  OnTextMissing.Add(this, [&](std::string_view key) { missing.emplace_back(key); });
  LXManager::SetCurrentLocSet("de-DE");
  std::string text;
  LXManager::TryGet("tried", text);
  LXManager::GetLocString("tried", text);
  Get("OnlyEnglish");
  LXManager::Get("got");
  LXManager::GetFormat("formatted", 1);
  Get("Order");
  EXPECT_THAT(missing, ElementsAre("got", "formatted", "text.descriptions.spck_missing"));
}

// A token is replaced by the text of the same name under text.descriptions, again and again:
// spck_unit gives "Squad spck_number" and then "Squad 7". A bare "spck_" is no token and stays, an
// unknown token becomes empty, and a token that contains itself comes to an end.
TEST_F(LXManagerTest, TokensStandForTexts) {
  EXPECT_EQ(Get("Order"), "Squad 7: go! (spck_, , Squad 7)");
  EXPECT_THAT(Get("Loop"), HasSubstr("<spck_loop>"));
  EXPECT_EQ(LXManager::EvalSpck("spck_unit"), "Squad 7");
  std::string text;
  // GetLocString gives the raw text with its tokens, and ReplaceSpck then resolves them in place.
  EXPECT_TRUE(LXManager::GetLocString("text.descriptions.spck_unit", text));
  EXPECT_EQ(text, "Squad spck_number");
  LXManager::ReplaceSpck(text);
  EXPECT_EQ(text, "Squad 7");
}

// The keys of both German files are listed, with the blank Empty among them but no key that only
// English has. Three of the four lie under descriptions; lang.de-DE does not.
TEST_F(LXManagerTest, KeysOfTheCurrentLanguage) {
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_THAT(LXManager::GetAllKeys(),
              testing::UnorderedElementsAre("lang.de-DE", "text.descriptions.Yes", "text.descriptions.Empty",
                                            "text.descriptions.Mails"));
  EXPECT_EQ(LXManager::getKeysNumber("descriptions"), 3);
}

// The key is built from the object names from the root down, joined by dots, without brackets and
// spaces: text, (descriptions) and "Y es" give text.descriptions.Yes. The text is set once, so a
// later change of language leaves it alone.
TEST_F(LXManagerTest, ATextCanTakeItsKeyFromItsPlace) {
  engine::World world;
  auto& label = world.Create("Y es", &world.Create("(descriptions)", &world.Create("text"))).Add<engine::Text>();
  label.Object().Add<AutoInternationalize>();
  EXPECT_EQ(AutoInternationalize::GetKey(label.Object()), "text.descriptions.Yes");
  EXPECT_EQ(label.GetText(), "Yes");
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(label.GetText(), "Yes") << "only once";
}

TEST_F(LXManagerTest, FormatsWithValues) {
  EXPECT_EQ(LXManager::GetFormat("text.descriptions.Mails", 3, "Ann"), "3 mails from Ann");
  log.lines.clear();
  // With one value for two places nothing is filled in: the pattern comes back as it is, and the
  // log names both the key and the pattern.
  EXPECT_EQ(LXManager::GetFormat("text.descriptions.Mails", 3), "{0} mails from {1}");
  EXPECT_THAT(log.lines,
              ElementsAre("Invalid numbers of params, was passed to string.Format - Key text.descriptions.Mails",
                          HasSubstr("{1}")));
}

// Choosing the current language or one without a file raises no event and keeps the current one.
TEST_F(LXManagerTest, LanguagesChangeOnlyToThoseThatAreThere) {
  int changes = 0;
  LXManager::OnLanguageChanged.Add(this, [&] { ++changes; });
  LXManager::SetCurrentLocSet("en-US");
  LXManager::SetCurrentLocSet("../de-DE");
  EXPECT_EQ(changes, 0);
  EXPECT_THAT(log.lines, Contains("There is no language file for code: ../de-DE"));
  EXPECT_EQ(LXManager::CurrentLocSet(), "en-US");
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(changes, 1);

  const std::vector<LanguageFile> languages = LXManager::GetLanguageFiles();
  ASSERT_EQ(languages.size(), 2u);
  EXPECT_EQ(languages[0].name, "English");
  EXPECT_EQ(languages[1].name, "Deutsch");
  EXPECT_TRUE(languages[1].isCurrentlySupported);
  EXPECT_EQ(LXManager::GetFileIndex("de-DE"), 1);
  // An unknown code gives index 0, which is English in this list, so the result cannot tell "not
  // found" from "first".
  EXPECT_EQ(LXManager::GetFileIndex("it-IT"), 0);
}

// Only numbers passed as values take the German form: 2.5f becomes "2,5", while the "1.5" inside a
// string value stays. N1 groups the thousands, a plain {1} does not, and engine::Format keeps its
// form whatever the language.
TEST_F(LXManagerTest, NumbersFollowTheLanguageOnlyWhereThePlayerReadsThem) {
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(LXManager::GetFormat("text.descriptions.Mails", 2.5f, "St. Anna, 1.5"), "2,5 von St. Anna, 1.5");
  EXPECT_EQ(LocalFormat("ca. {0:N1}, {1}", 1234.5, 1234), "ca. 1.234,5, 1234");
  EXPECT_EQ(engine::Format("{0:N1}", 1234.5), "1,234.5");
  LXManager::SetCurrentLocSet("en-US");
  EXPECT_EQ(LocalFormat("{0:N1}", 1234.5), "1,234.5");
}

TEST_F(LXManagerTest, AButtonChoosesItsLanguage) {
  engine::World world;
  auto& button = world.Create("flag").Add<engine::Button>();
  auto& choice = button.Object().Add<LanguageButton>();
  world.Update();
  // There is no it-IT file, so the second click logs one error and German stays.
  for (const char* code : {"de-DE", "it-IT"}) {
    choice.key = code;
    button.Clicked();
    EXPECT_EQ(Get("Yes"), "Ja");
  }
  EXPECT_EQ(std::ranges::count(log.lines, "Can't load language file"), 1);
}

TEST_F(LXManagerTest, TextsOfLayoutsFollowTheLanguage) {
  engine::World world;
  auto& label = world.Create("label").Add<engine::Text>();
  auto& plain = world.Create("plain").Add<engine::Text>();
  label.SetKey("text.descriptions.Yes");
  // No such key exists, so the label shows the string itself.
  plain.SetKey("50 km/h");
  EXPECT_EQ(label.GetText(), "Yes");
  EXPECT_EQ(plain.GetText(), "50 km/h");
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(label.GetText(), "Ja");
}

// An added dictionary wins over texts already loaded. Numbers are taken as text, so 112 becomes
// "112", and the __COMMENT__ entry cannot be looked up.
TEST_F(LXManagerTest, FurtherTextsReplaceThoseThatAreThere) {
  Write("call/lang/en-US.txt", R"({"__COMMENT__": "made by a tool", "text.descriptions.Yes": "Aye", "call.1": 112})");
  LXManager::addDictionary(folder / "call/lang/en-US.txt");
  EXPECT_EQ(Get("Yes"), "Aye");
  EXPECT_EQ(LXManager::Get("call.1"), "112");
  EXPECT_EQ(LXManager::Get("__COMMENT__"), "");
}

// CustomLanguages adds no language of its own, so pl-PL is not listed. For fr-FR it supplies the
// missing name, but "Oui" from the game's folder beats its "Non". Among mods the later file wins,
// hence "Panzer", and German falls back to that English mod text. The value true is read as
// "True".
TEST_F(LXManagerTest, ALanguageIsAFileAmongTheGamesAndModsAddTexts) {
  Write("languages/fr-FR.txt", R"({"text.descriptions.Yes": "Oui", "text.descriptions.Mails": true})");
  Write("CustomLanguages/fr-FR.txt", R"({"lang.fr-FR": "Français", "text.descriptions.Yes": "Non"})");
  Write("CustomLanguages/pl-PL.txt", R"({"lang.pl-PL": "Polski"})");
  Write("mods/a/en-US.txt", R"({"text.names.ve_tank": "Tank", "text.descriptions.Empty": "Full"})");
  Write("mods/b/en-US.txt", R"({"text.names.ve_tank": "Panzer"})");
  Write("mods/b/de-DE.txt", R"({"text.descriptions.Yes": "Jawohl"})");
  modLanguages = {folder / "mods/a/en-US.txt", folder / "mods/b/en-US.txt", folder / "mods/b/de-DE.txt"};

  LXManager::ReloadLocSet();
  EXPECT_EQ(LXManager::Get("text.names.ve_tank"), "Panzer");
  EXPECT_EQ(Get("Empty"), "Full");
  LXManager::SetCurrentLocSet("de-DE");
  EXPECT_EQ(Get("Yes"), "Jawohl");
  EXPECT_EQ(LXManager::Get("text.names.ve_tank"), "Panzer");

  const auto codes = [](const auto&... language) {
    return ElementsAre(testing::Field(&LanguageFile::code, language)...);
  };
  EXPECT_THAT(LXManager::GetLanguageFiles(), codes("en-US", "de-DE", "fr-FR"));
  EXPECT_EQ(LXManager::GetLanguageFiles()[2].name, "Français");
  LXManager::SetCurrentLocSet("fr-FR");
  EXPECT_EQ(Get("Yes"), "Oui");
  EXPECT_EQ(Get("Mails"), "True");
}

// The switches are turned on one after another and the earlier ones mostly stay on, which shows
// their rank: full key before short key, red before yellow. The short key starts at the last dot,
// so text.names.ve_car gives ".ve_car", and a key without a dot is shown whole.
TEST_F(LXManagerTest, TranslatorsCanMarkTexts) {
  LXManager::keyToYelow = "text.descriptions.Yes";
  EXPECT_EQ(Get("Yes"), "<color=yellow>Yes</color>");
  LXManager::keyToYelow = "";
  LXManager::nameToYelow = "Yes";
  EXPECT_EQ(Get("Yes"), "<color=yellow>Yes</color>");
  LXManager::debugTextRed = true;
  EXPECT_EQ(Get("Yes"), "<color=red>Yes</color>");
  LXManager::debugShowShortKey = true;
  EXPECT_EQ(LXManager::Get("text.names.ve_car"), ".ve_car");
  EXPECT_EQ(LXManager::Get("plain"), "plain");
  LXManager::debugShowKey = true;
  EXPECT_EQ(Get("Yes"), "text.descriptions.Yes");
}

TEST_F(LXManagerTest, ABlankFileIsALanguageWithoutTexts) {
  for (const char* text : {"", "\r\n", "\n\n", " \nx"}) {
    Write("languages/de-DE.txt", text);
    LXManager::SetCurrentLocSet("de-DE");
    // From the second round on German is already current, so only the reload takes in the new
    // content.
    LXManager::ReloadLocSet();
    EXPECT_EQ(LXManager::Get("text.descriptions.Yes"), "Yes");
  }
}

TEST_F(LXManagerTest, BrokenLinesAreNamedAndLeaveTheOthers) {
  log.lines.clear();
  Write("languages/en-US.txt", R"json({
  "a": "1",
  "b": "no end,
  "c": "3"
  "d": "4",
  "e": {"f": "5"},
  "a": "6",
  // the last one
  "g": "7"
})json");
  LXManager::ReloadLocSet();
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("languages/en-US.txt:3: "), HasSubstr("languages/en-US.txt:4: "),
                                     "languages/en-US.txt:6: \"e\" is no text",
                                     "languages/en-US.txt:7: \"a\" has a text already"));
  for (const char* key : {"a", "c", "d", "g"}) EXPECT_NE(LXManager::Get(key), "") << key;
  EXPECT_EQ(LXManager::Get("a"), "1");
}

// The text "many" has 100 times 7, so 700 bytes, and "few" has the first 70 of them, which are ten
// tokens. Both oversized entries are named with their line and size.
TEST_F(LXManagerTest, NoFileUnfoldsToMoreThanTheMemoryHolds) {
  std::string many;
  for (int i = 0; i < 100; ++i) many += "spck_a ";
  const std::string few = many.substr(0, 70);
  const std::string file = "{\n\"text.descriptions.spck_a\": \"" + few + "\",\n\"b\": \"" + many + "\",\n\"c\": \"" +
                           std::string(20'000, 'c') + "\",\n\"d\": \"spck_a\"}";
  log.lines.clear();
  Write("languages/en-US.txt", file.c_str());
  LXManager::ReloadLocSet();
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("en-US.txt:3: \"b\" has 700 bytes"),
                                     HasSubstr("en-US.txt:4: \"c\" has 20000 bytes")));
  // The token in "d" becomes the 70 bytes of "few", and each of its ten tokens is replaced once
  // more: 10 * 70 plus the 10 spaces between makes 710. There the unfolding stops.
  EXPECT_EQ(LXManager::Get("d").size(), 10 * few.size() + 10);
}

// Unfolded in full, spck_b would have 10 * 9,901 = 99,010 bytes and "long" 990,110, so both are
// cut off and logged, the inner one first.
TEST_F(LXManagerTest, TextsInOneAnotherAndInFormatsEndSomewhere) {
  const auto times = [](const char* text, int count) {
    std::string all;
    while (count--) all += text;
    return all;
  };
  Write("languages/en-US.txt", ("{\"text.descriptions.spck_a\": \"" + times("a", 9'900) +
                                "\", \"text.descriptions.spck_b\": \"" + times("spck_a ", 10) + "\", \"long\": \"" +
                                times("spck_b ", 10) + "\", \"many\": \"" + times("{0}", 3'000) + "\"}")
                                   .c_str());
  LXManager::ReloadLocSet();
  log.lines.clear();
  const std::string text = LXManager::Get("long");
  EXPECT_LT(text.size(), 60'000u);
  // Filling 3,000 places with a text of up to 60,000 bytes would need up to 180 million, so the
  // pattern comes back unfilled.
  EXPECT_EQ(LXManager::GetFormat("many", text), times("{0}", 3'000));
  EXPECT_THAT(log.lines,
              ElementsAre(HasSubstr("spck_b has"), HasSubstr("long has"), HasSubstr("Key many"), HasSubstr("bytes")));
}

}  // namespace
}  // namespace corvantis
