/*
 * Checks that symbols, sprites and colours named by the asset tables can be resolved, and that
 * icons, sounds and pictures are looked up by the expected rules. The first test gathers symbols
 * from tables and enum lookups into one list, then looks them up in the fonts and the layout
 * styles while a log record collects complaints. The later tests build small tables by hand or
 * write their own files into temporary folders, so their expected results can be read off the test
 * itself.
 */
#include <gmock/gmock.h>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/assets/audiolibrary.h"
#include "catalogue/assets/unitlook.h"
#include "catalogue/assets/workicons.h"
#include "engine/graphics/picturefile.h"
#include "engine/jobs/jobs.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/text/fontset.h"
#include "engine/ui/layout/layouts.h"
#include "support/headlessgame.h"
#include "support/logrecord.h"
#include "support/sounds.h"
#include "support/temporaryfolder.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

using namespace testing;
using enum SceneType;

// Walks the enum from 0 up to and including last, so the values must have no gaps and the caller
// has to name the highest one. An enumerator added behind it would go unchecked.
template <class E>
void AddAll(std::vector<Symbol>& symbols, E last, auto symbolOf) {
  for (int value = 0; value <= static_cast<int>(last); ++value) symbols.push_back(symbolOf(static_cast<E>(value)));
}

TEST(AssetTables, AllIconsColoursAndPicturesExist) {
  const HeadlessGame game;
  const LogRecord log;
  const auto& library = engine::World::Current().Create("Assets").Add<AssetTableLibrary>();
  const SceneTypeIcons& scenes = library.sceneTypeIcons;

  std::vector<Symbol> symbols = {scenes.defaultSymbol};
  for (const bool byWeather : {false, true}) symbols.push_back(GetDisabledIcon(byWeather));
  AddAll(symbols, HintType::SNOW_TECH, [&](HintType hint) { return scenes.GetIcons(hint); });
  // The initialiser put the default symbol in once, so a second copy means that a lookup fell back
  // to it. The count has to come before the other tables are added, or their symbols would be
  // counted too.
  EXPECT_EQ(std::ranges::count(symbols, scenes.defaultSymbol), 1) << "a hint has no symbol";
  AddAll(symbols, UnitStatusType::DEPLOYED, GetIconForStatus);
  AddAll(symbols, MemberType::ARMY, GetSpriteForTeamMember);
  AddAll(symbols, WorkType::BOMB, GetWorkIcon);
  AddAll(symbols, ObjectType::CIVILIAN, [](ObjectType service) {
    return Symbol{GetTransportIcon(service).icon, std::string(GetServiceColor(service))};
  });
  symbols.insert(symbols.end(), scenes.types.begin(), scenes.types.end());
  for (const auto& look : scenes.overrides) symbols.insert(symbols.end(), look.symbols.begin(), look.symbols.end());

  engine::Fonts& fonts = engine::Fonts::Current();
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  for (const Symbol& symbol : symbols) {
    // A symbol may be a glyph of the icon font or a sprite; one of the two is enough.
    EXPECT_TRUE(fonts.Set().Icons().GlyphNamed(symbol.icon) || fonts.FindSprite(symbol.icon)) << symbol.icon;
    // The colour itself is not needed. What counts is whether the lookup writes to the log, which
    // must still be empty at the end.
    styles.GetColor(symbol.color);
  }
  for (const auto& plate : scenes.plates) styles.GetColor(plate.background), styles.GetColor(plate.inGame);
  EXPECT_TRUE(fonts.FindSprite("Vehicles/ve_polcar"));
  EXPECT_TRUE(fonts.FindSprite("Graphics/Icons/Equipment/e_pistol_shop"));
  EXPECT_THAT(log.lines, IsEmpty());
}

TEST(SceneTypeIcons, ASearchChangesThePlateOnlyOnTheMap) {
  const SceneTypeIcons icons{.plates = {{.sceneType = {FIRE}, .background = "red"}},
                             .defaultPlate = {.background = "grey"}};
  // GetBackground disregards the SEARCH flag and finds the FIRE plate, while GetBackgroundInGame
  // takes the flag into account and falls back to the default. POLICE is not disregarded in this
  // way, as the last line shows.
  EXPECT_EQ(icons.GetBackground(FIRE | SEARCH).background, "red");
  EXPECT_EQ(icons.GetBackgroundInGame(FIRE | SEARCH).background, "grey");
  EXPECT_EQ(icons.GetBackground(FIRE | POLICE).background, "grey");
}

TEST(SceneTypeIcons, ATypeHasTheSymbolsOfAllItsFlags) {
  const SceneTypeIcons icons{
      .types = {{{"p"}, {POLICE}}, {{"f"}, {FIRE}}, {{"m"}, {MEDICAL}}, {{"pm"}, {POLICE, MEDICAL}}},
      .defaultSymbol = {"?"}};
  // An entry applies when all its flags are in the type, so POLICE | MEDICAL yields p, m and pm in
  // table order, but not f. The default symbol stands in when no entry applies.
  EXPECT_THAT(icons.GetDefaultSymbolIcons(POLICE | MEDICAL), ElementsAre(Symbol{"p"}, Symbol{"m"}, Symbol{"pm"}));
  EXPECT_THAT(icons.GetDefaultSymbolIcons(SEARCH), ElementsAre(Symbol{"?"}));
}

TEST(WorkIcons, APictureThatAWorkNamesComesFirst) {
  StringToSprite pictures;
  // The picture is stored under the folder plus its name, whereas the work gives the bare name. A
  // name without a picture falls back to the icon of the work type.
  pictures.Add(std::string(WORK_PICTURES_FOLDER) + "tree", engine::Picture(2, 2));
  EXPECT_THAT(GetWorkTooltipSprite(WorkType::TECH, "tree", pictures).icon, EndsWith("/tree"));
  EXPECT_EQ(GetWorkTooltipSprite(WorkType::TECH, "cat", pictures), GetWorkIcon(WorkType::TECH));
}

TEST(AudioLibrary, LazySoundsEndWithTheDuty) {
  const TestFolders folders;
  for (const char* name : {"table/kept.wav", "table/lazy.wav"}) engine::WriteFile(folders.Data() / name, MakeWav(0.1f));
  // Weak pointers leave the library as the sole owner. A shared pointer held here would keep the
  // lazy clip alive and hide whether the library let go of it.
  const std::weak_ptr<engine::Clip> kept = AudioLibrary::Get("table/kept"), lazy = AudioLibrary::GetLazy("table/lazy");
  EXPECT_FALSE(lazy.expired());
  AudioLibrary::ClearLaiseAudio();
  EXPECT_FALSE(kept.expired());
  EXPECT_TRUE(lazy.expired());
  EXPECT_FALSE(AudioLibrary::Get("table/siren"));
}

TEST(AudioLibrary, ListsSoundsWithoutReadingThem) {
  const TestFolders folders;
  for (const char* name : {"talk_2.ogg", "talk_1.wav", "talk_3.txt", "hiss.ogg"})
    engine::WriteFile(folders.Data() / "radio" / name, "no sound");
  const LogRecord log;
  // The argument is a prefix of the path, not a folder. Results come sorted and without extension,
  // and the .txt file is left out, so "radio/" finds three of the four files.
  EXPECT_THAT(AudioLibrary::GetAll("radio/talk"), ElementsAre("radio/talk_1", "radio/talk_2"));
  EXPECT_THAT(AudioLibrary::GetAll("radio/"), SizeIs(3));
  // Checked before the next search, because a search without a result writes a line of its own.
  EXPECT_THAT(log.lines, IsEmpty());
  EXPECT_THAT(AudioLibrary::GetAll("weather/"), IsEmpty());
  EXPECT_THAT(log.lines, ElementsAre("getAll return 0 sounds"));
}

TEST(StringToSprite, WhatIsReadAheadNeedsNoFileLater) {
  engine::Jobs jobs;
  const TemporaryFolder folder;
  for (const char* name : {"ahead.png", "late.png"}) engine::SavePicture(folder / name, engine::Picture(3, 2));
  StringToSprite pictures;
  pictures.OfferFolder(folder.Path());
  // Asking twice for the same picture, or for one that does not exist, must do no harm.
  for (const char* name : {"ahead", "ahead", "missing"}) pictures.ReadAhead(name);
  pictures.ReadAhead("late");
  // Asked before the jobs are waited for, so the picture has to be there whether or not its
  // reading has finished.
  EXPECT_TRUE(pictures.SpriteContains("late")) << "who needs it at once has it at once";
  // The reading must be over before the file is deleted below; after that, the sprite can come
  // only from what was read ahead.
  jobs.WaitForAll();
  std::filesystem::remove(folder / "ahead.png");
  EXPECT_EQ(pictures.GetSprite("ahead").size.x, 3);
  EXPECT_FALSE(pictures.SpriteContains("missing"));
}

}  // namespace
}  // namespace corvantis
