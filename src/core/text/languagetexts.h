// The texts of all languages, as translators edit them: JSON with one text a line, in which comments and a last comma
// are allowed.
//   data/languages/en-US.txt        the language's own name ("lang.en-US") and the words that stand everywhere
//   data/languages/radio/en-US.txt  all others, in a folder for each subject: the README there says which
#pragma once
#include <filesystem>
#include <string_view>
#include <vector>

#include "core/collections/stringnicedictionary.h"
#include "core/text/languagefile.h"
#include "engine/data/problem.h"

namespace corvantis {

// Begins a word that stands for another text: see LXManager::Get.
inline constexpr std::string_view TEXT_TOKEN = "spck_";

std::filesystem::path LanguagesFolder();
// English first, the others in the order of their codes. One that doesn't tell its name may have it in
// "CustomLanguages/fr-FR.txt".
std::vector<LanguageFile> ListLanguages();

// All that the game brings in this language.
StringNiceDictionary ReadLanguage(std::string_view code, engine::Problems& problems);

// Files of the player's mods, called "en-US.txt" or the like; the last one wins.
inline std::vector<std::filesystem::path> modLanguages;
inline void (*readsModLanguage)(const std::filesystem::path& file) = nullptr;  // told before each is read
// What players have added: the texts of their mods.
StringNiceDictionary ReadAddedTexts(std::string_view code, engine::Problems& problems);

// Adds the texts of one file. A line that can't be read, or whose key is there already, is left out and reported as
// "file:line: …".
void ReadTexts(const std::filesystem::path& file, StringNiceDictionary& texts, engine::Problems& problems);

}  // namespace corvantis
