// The texts that the game ships with.
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "calendar/weatherkind.h"
#include "core/text/languagetexts.h"
#include "engine/files/file.h"
#include "engine/text/format.h"
#include "staff/occupation.h"
#include "support/gametexts.h"

namespace corvantis {
namespace {

using testing::IsEmpty;

// Problems fail the running test but don't stop it, so whatever could be read is still compared.
StringNiceDictionary Read(const std::string& language) {
  engine::Problems problems;
  StringNiceDictionary texts = ReadLanguage(language, problems);
  EXPECT_EQ(engine::ToText(problems), "");
  return texts;
}

// The numbers behind the opening braces.
std::set<std::string> ArgumentsOf(const std::string& text) {
  std::set<std::string> arguments;
  // "{0} of {1:N}" gives 0 and 1. Being a set, it ignores order and repetition, which translations
  // may change. A brace without digits behind it adds an empty entry. If the text ends within the
  // digits, the length becomes huge and substr cuts it at the end.
  for (size_t brace = text.find('{'); brace != text.npos; brace = text.find('{', brace + 1))
    arguments.insert(text.substr(brace + 1, text.find_first_not_of("0123456789", brace + 1) - brace - 1));
  return arguments;
}

// Keys that stand whole between quotation marks. Of those joined from parts support/missingtexts.cpp tells.
std::set<std::string> KeysIn(const std::filesystem::path& folder) {
  std::set<std::string> keys;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string source = engine::ReadFile(entry.path());
    for (size_t start = source.find("\"text."); start != source.npos; start = source.find("\"text.", start + 1)) {
      const size_t end = source.find('"', start + 1);
      const std::string key = source.substr(start + 1, end - start - 1);
      // On the first line rfind finds nothing and returns npos, and adding 1 wraps that round to
      // 0.
      const size_t lineStart = source.rfind('\n', start) + 1;
      const bool isComment = source.substr(lineStart, start - lineStart).find("// ") != source.npos;
      // A key that ends in a dot or is followed by a plus is the beginning of a longer one and has
      // no text itself.
      const bool isPart = key.ends_with('.') || source.compare(end + 1, 2, " +") == 0;
      // Braces without a space mean that the key is filled in later, as in "text.{0}.name".
      const bool isPattern = key.find('{') != key.npos && key.find(' ') == key.npos;
      if (!isComment && !isPart && !isPattern) keys.insert(key);
    }
  }
  return keys;
}

std::set<std::string> WithoutText(std::set<std::string> keys) {
  std::string text;
  // Keys with a text are removed from the copy, so what remains is the list of gaps that a failed
  // test prints. The text itself isn't used.
  std::erase_if(keys, [&](const std::string& key) { return LXManager::GetLocString(key, text); });
  return keys;
}

class LanguagesTest : public testing::Test {
 protected:
  GameTexts texts;
  // The folder of languages lies two levels below the root. The path is resolved first because
  // parent_path works on the spelling alone and would be misled by "..".
  const std::filesystem::path root = std::filesystem::canonical(LanguagesFolder()).parent_path().parent_path();
};

TEST_F(LanguagesTest, EveryTextIsSoundAndTakesWhatTheEnglishOneTakes) {
  const StringNiceDictionary english = Read("en-US");
  // Enough for the placeholders 0 to 9. A text that is malformed or asks for more makes FormatWith
  // throw.
  const std::vector<engine::FormatArgument> values(10, engine::FormatArgument("value"));
  for (const LanguageFile& language : ListLanguages()) {
    // Where a language's own name has no text, its code stands in for it, so equality gives the
    // gap away.
    EXPECT_NE(language.name, language.code) << "\"lang." << language.code << "\" is missing";
    const StringNiceDictionary translated = Read(language.code);
    for (const auto& [key, text] : english)
      EXPECT_TRUE(translated.contains(key) || key.starts_with("lang.")) << language.code << " lacks " << key;
    for (const auto& [key, text] : translated) {
      EXPECT_NO_THROW(engine::FormatWith(text, values)) << language.code << ": " << key;
      // Names of languages may differ from file to file, so they are compared in neither
      // direction.
      if (key.starts_with("lang.")) continue;
      const auto original = english.find(key);
      // ASSERT rather than EXPECT, since the next line reads through the iterator.
      ASSERT_NE(original, english.end()) << language.code << ": " << key << " has no English text";
      EXPECT_EQ(ArgumentsOf(text), ArgumentsOf(original->second)) << language.code << ": " << key;
    }
  }
}

TEST_F(LanguagesTest, EveryKeyInUseHasAnEnglishText) {
  std::set<std::string> keys = KeysIn(root / "src");
  // Layouts name keys as well as the source does. Merging into a set drops those found in both.
  keys.merge(KeysIn(root / "data/layouts"));
  EXPECT_THAT(WithoutText(keys), IsEmpty());
}

// Too rare to be met by the tests that play.
TEST_F(LanguagesTest, EveryOccupationAndKindOfWeatherHasAnEnglishText) {
  std::set<std::string> keys;
  const auto add = [&](const std::string& name) { keys.insert("text.descriptions." + name); };
  for (const engine::Enumerator& type : EnumeratorsOf(MemberType{}))
    add(std::string(OccupationOf(static_cast<MemberType>(type.value)).name));
  for (const WeatherKind& kind : WeatherKind::All()) {
    // A kind of weather may lack a warning or a look, and then contributes no key for it.
    if (kind.warning) add(engine::NameOf(kind.warning->type));
    if (!kind.look) continue;
    // Day and night have separate descriptions, with a space inside the key.
    add(kind.look->sky + std::string(" day"));
    add(kind.look->sky + std::string(" night"));
  }
  EXPECT_THAT(WithoutText(keys), IsEmpty());
}

}  // namespace
}  // namespace corvantis
