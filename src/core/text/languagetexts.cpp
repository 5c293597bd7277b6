/*
 * Reads the translators' files into dictionaries. ReadTexts runs a JSON parser that hands each
 * member to TextHandler, and starts it again behind every broken line, so that one mistake costs
 * little more than its line. ReadLanguage gathers the game's files into one dictionary, where the
 * first text of a key stays; ReadAddedTexts gathers those of mods, where the last one wins.
 * ListLanguages uses the same reader to find each language's name.
 */
#include "core/text/languagetexts.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include <algorithm>

#include "core/text/commonlanguages.h"
#include "engine/base/guarded.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "engine/text/words.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view EXTENSION = ".txt";
// Texts hold tokens that stand for further texts: a short file could unfold to more than the memory holds.
constexpr size_t LONGEST_TEXT = 10'000, MOST_TOKENS = 10;
constexpr int MOST_MISTAKES = 100;  // that are told of a file

// Takes the members of one flat object.
class TextHandler : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextHandler> {
 public:
  // Each new start of the parser gets a new handler but the same dictionary, so texts taken before
  // a mistake are kept and still count as duplicates.
  explicit TextHandler(StringNiceDictionary& texts) : texts_(texts) {}

  std::string refusal;  // why the parser was stopped

  // The first brace opens the file's object; a second one is a nested object and is refused.
  // Arrays and null also end in Default, through the base class.
  bool StartObject() { return !std::exchange(inside_, true) || Default(); }
  bool EndObject(rapidjson::SizeType) { return true; }
  bool Key(const char* text, rapidjson::SizeType length, bool) {
    key_.assign(text, length);
    return true;
  }
  // Returning false stops the parser, and ReadTexts then reports the refusal. The first text of a
  // key stays, since try_emplace doesn't overwrite.
  bool String(const char* text, rapidjson::SizeType length, bool) {
    // What the importer of content notes about a file.
    if (key_ == "__COMMENT__" || key_ == "__SOURCE__") return true;
    if (inside_ && IsShort({text, length}) && texts_.try_emplace(key_, text, length).second) return true;
    if (refusal.empty()) refusal = inside_ ? "\"" + key_ + "\" has a text already" : "expected {";
    return false;
  }
  // Numbers come as they are written, so 1.50 without quotes stays "1.50".
  bool RawNumber(const char* text, rapidjson::SizeType length, bool copy) { return String(text, length, copy); }
  bool Bool(bool value) {
    const std::string text = engine::Format("{0}", value);
    return String(text.c_str(), text.size(), true);
  }
  bool Default() {
    refusal = "\"" + key_ + "\" is no text";
    return false;
  }

 private:
  // Since LXManager unfolds tokens two levels deep, one text can draw in at most 1 + 10 + 100 =
  // 111 texts of 10,000 bytes, about 1.1 MB. The result relies on an empty refusal at the start,
  // which holds because the parser stops at the first one.
  bool IsShort(std::string_view text) {
    size_t tokens = 0;
    for (size_t at = 0; (at = text.find(TEXT_TOKEN, at)) != text.npos; ++at) ++tokens;
    if (text.size() > LONGEST_TEXT || tokens > MOST_TOKENS)
      refusal = engine::Format("\"{0}\" has {1} bytes and {2} words like {3}…, expected at most {4} and {5}", key_,
                               text.size(), tokens, TEXT_TOKEN, LONGEST_TEXT, MOST_TOKENS);
    return refusal.empty();
  }

  StringNiceDictionary& texts_;
  std::string key_;
  bool inside_ = false;
};

std::string Explain(const rapidjson::ParseResult& result) {
  // Also what it finds where a text runs on into the next line.
  if (result.Code() == rapidjson::kParseErrorStringEscapeInvalid) return "a closing \" is missing, or a \\ is wrong";
  return rapidjson::GetParseError_En(result.Code());
}

// Those of the game without the way to its data: "languages/menus/en-US.txt".
std::string NameOf(const fs::path& file) {
  // The empty part adds a closing slash, so that a neighbouring folder whose name merely begins
  // like the data folder's isn't cut.
  const std::string name = file, data = engine::GameFolders().data / "";
  return name.starts_with(data) ? name.substr(data.size()) : name;
}

std::string FileOf(std::string_view code) { return std::string(code).append(EXTENSION); }

std::string NameOfLanguage(const std::string& code) {
  // The game's own file goes before the custom one, and a language that neither names is listed by
  // its code. Problems are dropped here, as ReadLanguage meets those of the game's file again when
  // the language is loaded.
  for (const fs::path& folder : {LanguagesFolder(), engine::GameFolders().data / "CustomLanguages"}) {
    StringNiceDictionary texts;
    engine::Problems reportedWithTheLanguage;
    if (const fs::path file = folder / FileOf(code); fs::exists(file)) ReadTexts(file, texts, reportedWithTheLanguage);
    if (const auto name = texts.find("lang." + code); name != texts.end()) return name->second;
  }
  return code;
}

}  // namespace

void ReadTexts(const fs::path& file, StringNiceDictionary& texts, engine::Problems& problems) {
  std::string json = engine::ReadFile(file);
  // The byte order mark takes three bytes in UTF-8, and the parser would stop at it.
  if (json.starts_with("\uFEFF")) json.erase(0, 3);

  constexpr unsigned FLAGS = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag |
                             rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseValidateEncodingFlag;
  const auto breaks = [&](size_t from, size_t to) { return std::count(&json[from], &json[to], '\n'); };
  // Behind a broken line the rest is read as an object of its own, which starts where that line ends.
  size_t start = 0;
  ptrdiff_t line = 1;  // that of the start
  int mistakes = 0;
  do {
    if (start) json[start] = '{';
    rapidjson::StringStream rest(json.c_str() + start);
    TextHandler handler(texts);
    const rapidjson::ParseResult result = rapidjson::Reader().Parse<FLAGS>(rest, handler);
    if (start) json[start] = '\n';
    if (!result.IsError()) return;

    size_t fault = start + result.Offset();
    const size_t lineEnd = json.find('\n', fault);
    // Searching from the byte before the fault matters when the fault is a line break itself: that
    // break ends the line and doesn't start it. At 0 there is nothing before it to step back to.
    const size_t lineStart = json.rfind('\n', fault ? fault - 1 : 0);
    // A comma that is missing shows only at the first word of the next line.
    const bool isLineBefore = lineStart != json.npos && lineStart > start &&
                              !engine::IsBlank(std::string_view(json).substr(start, lineStart - start)) &&
                              engine::IsBlank(std::string_view(json).substr(lineStart, fault - lineStart));
    if (isLineBefore) fault = json.find_last_not_of(engine::BLANKS, lineStart);
    // Past the limit the texts are still read; only the reports end.
    if (++mistakes <= MOST_MISTAKES) {
      const std::string reason = handler.refusal.empty() ? Explain(result) : handler.refusal;
      const std::string where = NameOf(file) + ":" + std::to_string(line + breaks(start, fault));
      problems.push_back({engine::LogLevel::ERROR, where + ": " + reason});
    }
    const size_t next = isLineBefore ? lineStart : lineEnd;
    if (next == json.npos) return;
    line += breaks(start, next);
    // Each round starts further on, so the loop ends. If only blanks and closing braces are left
    // it ends at once, since another round could report a mistake that isn't there.
    start = next;
  } while (json.find_first_not_of(" \t\r\n}", start) != json.npos);
}

fs::path LanguagesFolder() { return engine::GameFolders().data / "languages"; }

std::vector<LanguageFile> ListLanguages() {
  std::vector<LanguageFile> languages;
  std::error_code noFolderEither;
  // A missing folder gives an empty list; the error code keeps the check from throwing.
  if (!fs::is_directory(LanguagesFolder(), noFolderEither)) return languages;
  for (const fs::path& file : engine::ListFiles(LanguagesFolder(), EXTENSION)) {
    const std::string code = file.stem();
    languages.push_back({code, NameOfLanguage(code), std::ranges::count(CommonLanguages::SUPPORTED, code) > 0});
  }
  // False sorts before true, which puts en-US ahead of all other codes.
  std::ranges::stable_sort(languages, {}, [](const LanguageFile& language) {
    return std::pair(language.code != CommonLanguages::EN_US, language.code);
  });
  return languages;
}

StringNiceDictionary ReadLanguage(std::string_view code, engine::Problems& problems) {
  StringNiceDictionary texts;
  std::vector<fs::path> folders = engine::ListFolders(LanguagesFolder());
  // The main folder is read first, so its text stays when a subject's file has the same key, and
  // the second one is reported.
  folders.insert(folders.begin(), LanguagesFolder());
  for (const fs::path& folder : folders)
    if (const fs::path file = folder / FileOf(code); fs::exists(file)) ReadTexts(file, texts, problems);
  return texts;
}

StringNiceDictionary ReadAddedTexts(std::string_view code, engine::Problems& problems) {
  StringNiceDictionary texts;
  for (const fs::path& file : modLanguages)
    engine::Guarded([&] {
      // Leaves only this file; the loop goes on with the next.
      if (file.stem() != code) return;
      if (readsModLanguage) readsModLanguage(file);
      // A dictionary for each file lets ReadTexts report duplicates within it, while a key that an
      // earlier mod has is simply replaced.
      StringNiceDictionary added;
      ReadTexts(file, added, problems);
      for (auto& [key, text] : added) texts.insert_or_assign(key, std::move(text));
    });
  return texts;
}

}  // namespace corvantis
