#include "core/text/lxmanager.h"
#include "devtools/commands/gamecommand.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {
namespace {

void ChangeLangTo(std::string code) {
  Require(std::ranges::count(LXManager::GetLanguageFiles(), code, &LanguageFile::code), "Can't load language file");
  LXManager::SetCurrentLocSet(code);
}

template <class T>
void SetTextAid(T& aid, T value) {
  aid = std::move(value);
  LXManager::LanguageChanged();
}

template <bool& aid>
void ToggleTextAid() {
  SetTextAid(aid, !aid);
}

template <class Matches>
std::string ColorLayoutTexts(uint32_t color, Matches matches) {
  int count = 0;
  for (engine::Text* text : engine::World::Current().FindAll<engine::Text>())
    if (text->IsActive() && !text->Key().empty() && matches(*text)) text->SetColor(engine::Color::Hex(color)), ++count;
  return engine::Format("{0} texts are coloured", count);
}

}  // namespace

GameCommands TextCommands() {
  using enum Offered;
  using enum Needs;
  using engine::Text;
  return {
      {"ChangeLangTo lang", PUBLIC, NOTHING, "Switches the language until the game is left.", ChangeLangTo},
      {"LXManagerToggleShowKey", DEV, NOTHING, "Keys in place of texts.", ToggleTextAid<LXManager::debugShowKey>},
      {"LXMToggleShowShortKey", DEV, NOTHING, "The keys' last parts in place of texts.",
       ToggleTextAid<LXManager::debugShowShortKey>},
      {"LXMSetTranslateRed", DEV, NOTHING, "All translated texts in red.", ToggleTextAid<LXManager::debugTextRed>},
      {"LXMNameToYellow text", DEV, NOTHING, "This text in yellow.",
       [](std::string text) { SetTextAid(LXManager::nameToYelow, text); }},
      {"LXMKeyToYellow key", DEV, NOTHING, "The text of this key in yellow.",
       [](std::string key) { SetTextAid(LXManager::keyToYelow, key); }},
      {"LXMNameKeyReset", DEV, NOTHING, "Nothing in yellow.",
       [] { LXManager::nameToYelow.clear(), SetTextAid(LXManager::keyToYelow, {}); }},
      {"LXMStaticTranslateGrean", DEV, NOTHING, "The texts of layouts in green.",
       [] { return ColorLayoutTexts(0x00FF00, [](const Text&) { return true; }); }},
      {"LXMStaticTranslateFindByKey key", DEV, NOTHING, "Those with this key in cyan.",
       [](std::string key) { return ColorLayoutTexts(0x00FFFF, [&](const Text& text) { return text.Key() == key; }); }},
      {"LXMTranslateFindByName text", DEV, NOTHING, "Those that read so in magenta.",
       [](std::string shown) {
         return ColorLayoutTexts(0xFF00FF, [&](const Text& text) { return text.GetText() == shown; });
       }},
      {"LXMRefresh", DEV, NOTHING, "Reads the texts again and shows them.",
       [] { LXManager::ReloadLocSet(), LXManager::LanguageChanged(); }},
      {"LXMGetKey key", DEV, NOTHING, "The text of a key.",
       [](std::string key) { return "LXManager.Get(" + key + ")=" + LXManager::Get(key); }},
  };
}

}  // namespace corvantis
