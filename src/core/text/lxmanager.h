// Every text that the player reads comes from here:
//   LXManager::Get("text.descriptions.Yes")
//   LXManager::GetFormat("text.descriptions.notif_new_mail", mails.size())
// Main thread only.
#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/stringnicedictionary.h"
#include "core/text/languagefile.h"
#include "engine/base/event.h"
#include "engine/text/format.h"

namespace corvantis {

class LXManager {
 public:
  // The text in the current language, else in English, else none. In it "spck_name" stands for the text of
  // "text.descriptions.spck_name".
  static std::string Get(std::string_view key);
  // With the values in the places of "{0}", "{1}" …; as it is where they don't fit.
  template <class... Values>
  static std::string GetFormat(std::string_view key, const Values&... values) {
    const engine::FormatArgument list[] = {engine::FormatArgument(values)...};
    return GetFormatWith(key, list);
  }
  static std::string GetFormatWith(std::string_view key, std::span<const engine::FormatArgument> values);
  // Only the current language counts. False and no text where it has none.
  static bool TryGet(std::string_view key, std::string& text);
  // As Get, but tokens stay as they are. False where no language has it.
  static bool GetLocString(std::string_view key, std::string& text);
  // Puts texts in the places of the tokens, and the text of one token: "spck_name". `depth` counts the texts around it.
  static void ReplaceSpck(std::string& text, int depth = 0);
  static std::string EvalSpck(std::string_view token, int depth = 0);

  // "en-US"; empty before the first one is set.
  static const std::string& CurrentLocSet() { return current_; }
  // An unknown language is logged and changes nothing; where none is set yet, English is.
  static void SetCurrentLocSet(std::string_view code);
  // Reads the files of the current language again.
  static void ReloadLocSet();
  // Adds the texts of one file until the language changes; they replace those that are there.
  static void addDictionary(const std::filesystem::path& file);
  static const StringNiceDictionary& LocDict() { return texts_; }
  static std::vector<std::string> GetAllKeys();
  static int getKeysNumber(std::string_view fragment);  // of the keys that contain it
  // For the log: the bytes of all texts of the current language.
  static size_t HowMuchCharInLastReadLaungageFile();

  // Those to choose from, in the order in which they are shown.
  static std::vector<LanguageFile> GetLanguageFiles();
  // Of the language in that list; 0 for an unknown one.
  static int GetFileIndex(std::string_view code);

  // Whoever shows texts asks for them again. Texts of layouts do so by themselves.
  static inline engine::Event<> OnLanguageChanged;
  static void LanguageChanged();

  // For translators: what Get gives instead of, or around, the text.
  static inline bool ShowMissingKeys = false;
  static inline bool debugShowKey = false, debugShowShortKey = false, debugTextRed = false;
  static inline std::string keyToYelow, nameToYelow;

 private:
  static std::string Get(std::string_view key, int depth);

  static inline std::string current_;
  static inline StringNiceDictionary texts_, englishTexts_;
  static inline StringNiceDictionary addedTexts_;  // by players; they win over those of the language and of calls
  static inline std::set<std::string, std::less<>> missing_;  // keys whose English text was logged
};

}  // namespace corvantis
