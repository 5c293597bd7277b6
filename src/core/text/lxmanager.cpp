/*
 * Holds the texts of the current language and looks them up by key: first what mods add, then the
 * game's texts, then English. Get also unfolds tokens, each through a nested Get one level deeper.
 * A change of language loads all dictionaries before anyone is told, because those who are told
 * look up their texts at once.
 */
#include "core/text/lxmanager.h"

#include <algorithm>
#include <ranges>

#include "core/text/commonlanguages.h"
#include "core/text/languagetexts.h"
#include "core/text/localformat.h"
#include "core/text/missingtext.h"
#include "engine/base/log.h"
#include "engine/text/longesttext.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {
namespace {

constexpr std::string_view TOKEN_LETTERS = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
// Texts within texts: a token that leads back to itself stays as written.
constexpr int MOST_TOKENS_DEEP = 2;

// Serves both readers, which share one signature. A failure leaves an empty dictionary, so lookups
// fall through to the next one and the game goes on.
StringNiceDictionary Read(decltype(ReadLanguage) read, std::string_view code) try {
  engine::Problems problems;
  StringNiceDictionary texts = read(code, problems);
  engine::Log(problems);
  return texts;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not load loc file from " + LanguagesFolder().string());
  return {};
}

// Layouts hold keys and plain texts.
std::string TextOfLayout(std::string_view keyOrText) {
  return keyOrText.starts_with("text.") ? LXManager::Get(keyOrText) : std::string(keyOrText);
}

}  // namespace

std::string LXManager::Get(std::string_view key) { return Get(key, 0); }

std::string LXManager::Get(std::string_view key, int depth) {
  if (debugShowKey) return std::string(key);
  // "text.menu.title" gives ".title", with its dot; a key without dots is shown whole.
  if (debugShowShortKey) return std::string(key.substr(key.rfind('.') == key.npos ? 0 : key.rfind('.')));
  std::string text;
  // A missing text doesn't end the lookup: what GetLocString left, nothing or the mark of an unset
  // key, goes through the steps below.
  if (!GetLocString(key, text)) OnTextMissing(key);
  ReplaceSpck(text, depth);
  if (text.size() > engine::LONGEST_TEXT)
    engine::LogError(engine::Format("{0} has too many texts in it: {1} bytes", key, text.size()));
  if (debugTextRed) text = "<color=red>" + text + "</color>";
  // Compares the finished text, so with the red mark already around it a name no longer matches.
  if (!nameToYelow.empty() && text == nameToYelow) text = "<color=yellow>" + text + "</color>";
  if (!keyToYelow.empty() && key == keyToYelow) text = "<color=yellow>" + text + "</color>";
  return text;
}

void LXManager::ReplaceSpck(std::string& text, int depth) {
  if (depth == MOST_TOKENS_DEEP) return;
  for (size_t start = text.find(TEXT_TOKEN); start != text.npos && text.size() <= engine::LONGEST_TEXT;
       start = text.find(TEXT_TOKEN, start)) {
    // In "Use spck_Lan now" the token starts at 4 and has 8 letters. At the end of the text
    // nothing follows it, so the size stands in for npos.
    const size_t length = std::min(text.find_first_not_of(TOKEN_LETTERS, start), text.size()) - start;
    // The bare prefix names no text and stays as it is.
    if (length > TEXT_TOKEN.size()) {
      const std::string inner = EvalSpck(text.substr(start, length), depth + 1);
      text.replace(start, length, inner);
      // Steps over the inserted text, which the nested Get has already unfolded. Scanning it again
      // would get around the limit on depth.
      start += inner.size();
    } else {
      start += length;
    }
  }
}

std::string LXManager::EvalSpck(std::string_view token, int depth) {
  // The prefix is part of the key: "text.descriptions.spck_Lan".
  return Get("text.descriptions." + std::string(token), depth);
}

// Looks at mods and the current language only. An empty text counts as found here, unlike in
// GetLocString.
bool LXManager::TryGet(std::string_view key, std::string& text) {
  text.clear();
  for (const StringNiceDictionary* texts : {&addedTexts_, &texts_})
    if (const auto found = texts->find(key); found != texts->end()) {
      text = found->second;
      return true;
    }
  return false;
}

bool LXManager::GetLocString(std::string_view key, std::string& text) {
  // An empty translation is treated as missing, so the player sees English instead.
  if (TryGet(key, text) && !text.empty()) return true;
  if (key.empty()) return false;
  if (const auto english = englishTexts_.find(key); english != englishTexts_.end()) {
    // Each key is logged only when it first enters the set, as a text may be looked up again and
    // again.
    if (missing_.emplace(key).second) {
      engine::LogError("missing keyCount");
      engine::LogError(engine::Format("missing key={0}", key));
      engine::Log("Geting english no emty");
    }
    text = english->second;
    return true;
  }
  // The result is false although the text is filled: callers report the key as missing and can
  // still show the mark.
  if (ShowMissingKeys) text = engine::Format("!!UNSET KEY: {0}!!", key);
  return false;
}

std::string LXManager::GetFormatWith(std::string_view key, std::span<const engine::FormatArgument> values) {
  std::string text;
  // Goes past Get, so tokens aren't unfolded and the debug marks don't apply. If the values don't
  // fit the pattern, the pattern itself is returned.
  if (!GetLocString(key, text)) {
    OnTextMissing(key);
    return text;
  }
  try {
    return LocalFormatWith(text, values);
  } catch (const engine::FormatError& failure) {
    engine::Log(engine::Format("Invalid numbers of params, was passed to string.Format - Key {0}", key));
    engine::LogError(failure.what());
    return text;
  }
}

void LXManager::SetCurrentLocSet(std::string_view code) {
  if (code == current_ && !current_.empty()) return;
  if (std::ranges::count(GetLanguageFiles(), code, &LanguageFile::code) == 0) {
    engine::LogError("There is no language file for code: " + std::string(code));
    // An unknown code leaves a language that is already set alone. Only at the first call does
    // English step in, even if its file isn't listed.
    if (!current_.empty()) return;
    code = CommonLanguages::EN_US;
  }
  current_ = code;
  ReloadLocSet();
  LanguageChanged();
}

void LXManager::ReloadLocSet() {
  // English comes first because texts_ may be a copy of it.
  englishTexts_ = Read(ReadLanguage, CommonLanguages::EN_US);
  texts_ = current_ == CommonLanguages::EN_US ? englishTexts_ : Read(ReadLanguage, current_);
  addedTexts_ = Read(ReadAddedTexts, current_);
  // English texts of mods go over the game's, so a mod without the current language still shows
  // its own English. In English addedTexts_ holds them already.
  if (current_ != CommonLanguages::EN_US)
    for (auto& [key, text] : Read(ReadAddedTexts, CommonLanguages::EN_US)) englishTexts_.insert_or_assign(key, text);
}

void LXManager::LanguageChanged() {
  engine::Text::SetLookup(&TextOfLayout);
  // Needs the lookup set above; the listeners come last.
  engine::Text::LookUpAgain();
  OnLanguageChanged();
}

void LXManager::addDictionary(const std::filesystem::path& file) {
  StringNiceDictionary texts;
  engine::Problems problems;
  ReadTexts(file, texts, problems);
  engine::Log(problems);
  // Replaces texts of the current language, but those of mods still go before them, and
  // ReloadLocSet drops what was added here.
  for (auto& [key, text] : texts) texts_.insert_or_assign(key, std::move(text));
}

std::vector<std::string> LXManager::GetAllKeys() {
  const auto keys = std::views::keys(texts_);
  return {keys.begin(), keys.end()};
}

int LXManager::getKeysNumber(std::string_view fragment) {
  const auto contains = [&](const std::string& key) { return key.find(fragment) != key.npos; };
  return static_cast<int>(std::ranges::count_if(std::views::keys(texts_), contains));
}

size_t LXManager::HowMuchCharInLastReadLaungageFile() {
  size_t length = 0;
  // Counts bytes of UTF-8: "ü" adds two.
  for (const auto& [key, text] : texts_) length += text.size();
  return length;
}

std::vector<LanguageFile> LXManager::GetLanguageFiles() { return ListLanguages(); }

int LXManager::GetFileIndex(std::string_view code) {
  const std::vector<LanguageFile> files = GetLanguageFiles();
  const auto found = std::ranges::find(files, code, &LanguageFile::code);
  // An unknown code gives 0, the same as the first language in the list, so the result doesn't
  // tell whether the code was found.
  return found == files.end() ? 0 : static_cast<int>(found - files.begin());
}

}  // namespace corvantis
