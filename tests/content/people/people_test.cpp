/*
 * Checks how people get their looks, names, photos, hats and masks. A builder takes what is known
 * of a person and draws the rest; scripted draws make that repeatable, and the finished person
 * then answers for its hat, mask and photo. Faces, hats and masks come from one shared database,
 * which tests alter and the fixture restores. Name lists are tested on their own, with files
 * written to a test folder and with those that ship.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <regex>

#include "content/people/facesdatabase.h"
#include "content/people/namesdatabase.h"
#include "content/people/peoplechances.h"
#include "core/serialization/serializer.h"
#include "support/datafolder.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/scriptedchance.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

using namespace testing;
using Builder = PersonDetails::Builder;

class People : public Test {
 protected:
  // The mix of the default district is a third each.
  People() { Builder::InitializeNames(RunningLevel::OneDistrict().get()); }
  // The faces database is shared by the whole process, so altered masks, faces and hats would leak
  // into the next test without this reset.
  ~People() override { FacesDatabase::instance() = {}; }

  RunningLevel game;
};

TEST_F(People, WhatIsNotKnownIsDrawnInOrder) {
  // The first three draws settle race, sex and age. All other draws are the same in each case, so
  // differences in looks come from these three.
  const std::pair<std::deque<double>, const char*> cases[] = {{{0.05, 0.2, 0.2}, "WHITE, FEMALE, CHILD"},
                                                              {{0.2, 0.4, 0.5}, "AFAM, MALE, TEEN"},
                                                              {{0.4, 0.9, 0.7}, "ASIAN, MALE, OLD"},
                                                              {{0.7, 0.0, 0.0}, "WHITE, FEMALE, ADULT"}};
  // The pair is copied because the list of draws is lengthened below, while the table is const.
  for (auto [draws, looks] : cases) {
    // Filled up to eight draws, as a build goes on to draw more than the looks, such as names and
    // a photo.
    draws.resize(8, 0.9);
    const ScriptedChance chance(draws);
    const auto person = Builder().Build();
    EXPECT_EQ(person->appearance.ToString(), looks);
    EXPECT_EQ(person->appearance.voiceSet, 1);
    EXPECT_EQ(person->fullName, person->name + " " + person->surname);
    EXPECT_NE(person->Photo(), FacesDatabase::DEFAULT_FACE_ID);
  }
}

TEST_F(People, NeitherChildrenNorCriminalsWearEverydayHats) {
  const auto hatOf = [](const Builder& builder) {
    // Draws of 0 give the plain adult a hat. The same draws must leave the child and the criminal
    // bareheaded, which shows that the rule decides and not luck.
    const ScriptedChance chance(std::deque<double>(9, 0.0));
    return builder.Build()->Hat();
  };
  EXPECT_NE(hatOf({.age = Age::ADULT}), "");
  EXPECT_EQ(hatOf({.age = Age::CHILD}), "");
  EXPECT_EQ(hatOf({.age = Age::ADULT, .isCriminal = true}), "");
  EXPECT_EQ(hatOf({.age = Age::ADULT, .hatType = HatType::NONE}), "");
}

// Gear covers the person's own hat without replacing it. SWAT gear, a save and RIOT gear follow
// each other, and taking the gear off still brings back POLICE, so the own hat has to be saved
// apart from the one worn.
TEST_F(People, TheOwnHatReturnsAfterAnyGearAndASave) {
  auto person = Builder{.age = Age::ADULT, .hatType = HatType::POLICE}.Build();
  person->SetGearHat(HatType::SWAT);
  person = Serializer::ParseObjectGraph<PersonDetails>(Serializer::SaveObjectGraphToString(*person));
  person->SetGearHat(HatType::RIOT);
  EXPECT_EQ(person->Hat(), "hat_riot");
  person->TryToSetPreviousHat();
  EXPECT_EQ(person->Hat(), "hat_police");
  person->SetGearHat(HatType::RIOT);
  // A new own hat set under gear does not show at once: the riot helmet stays until the gear comes
  // off, and then FIRE appears.
  person->SetHat(HatType::FIRE);
  EXPECT_EQ(person->Hat(), "hat_riot");
  person->TryToSetPreviousHat();
  EXPECT_EQ(person->Hat(), "hat_fire");
}

TEST_F(People, AMaskIsChosenOnceToSuitItsWearer) {
  FacesDatabase& faces = FacesDatabase::instance();
  faces.peoplePerMask = 1;
  // Age goes before the hat: a child with a police hat gets a child's mask. An empty maskName
  // counts as not given, so the hat decides, with a team mask for POLICE and none for NONE.
  // NO_MASK is a definite choice and gives an empty name.
  const std::pair<Builder, FacesDatabase::Set> cases[] = {
      {{.age = Age::ADULT}, faces.civilMasks},
      {{.age = Age::ADULT, .hatType = HatType::POLICE, .maskName = ""}, faces.teamMemberMasks},
      {{.age = Age::CHILD, .hatType = HatType::POLICE}, faces.childMasks},
      {{.maskName = PersonDetails::NO_MASK}, {""}},
      {{.hatType = HatType::NONE, .maskName = ""}, {""}}};
  for (const auto& [builder, masks] : cases) {
    const auto person = builder.Build();
    const std::string mask = person->Mask();
    EXPECT_THAT(masks, Contains(mask));
    // With no draws to hand out, the second call has to return the mask that the first one
    // settled.
    const ScriptedChance noDraws({});
    EXPECT_EQ(person->Mask(), mask);
  }
}

TEST_F(People, AddedSetsServeAndLostFacesBecomeTheDefault) {
  FacesDatabase& faces = FacesDatabase::instance();
  faces.appearanceFaces[{Race::WHITE, Sex::MALE, Age::ADULT, 1, true}] = {"scar"};
  // The hat listed for the country goes before the usual one, so POLICE gives stetson here and not
  // hat_police.
  faces.countryHats["US"] = {{HatType::POLICE, "stetson"}};
  const Builder builder{
      .race = Race::WHITE, .age = Age::ADULT, .sex = Sex::MALE, .isCriminal = true, .hatType = HatType::POLICE};
  const auto person = builder.Build();
  EXPECT_EQ(person->Photo(), "scar");
  EXPECT_EQ(person->Hat(), "stetson");

  // Resetting the database takes the added face away from a person who already has it. The photo
  // is looked up again on each call and falls back to the default, while a newly built person gets
  // a shipped face.
  faces = {};
  EXPECT_EQ(person->Photo(), "default");
  EXPECT_THAT(builder.Build()->Photo(), StartsWith("white_male_adult"));
  EXPECT_THAT(Builder{.photoId = "dog"}.Build()->Photo(), StartsWith("dog"));
  // Begun only now, so that the exact comparison below sees no message from the earlier lookups.
  const LogRecord log;
  EXPECT_EQ(Builder{.photoId = "cat"}.Build()->photoName, "default");
  EXPECT_THAT(log.lines, ElementsAre("Missing faces with id: cat. Using default"));
}

TEST_F(People, TheFamilyIsAlwaysTheSame) {
  const auto wife = game.Level().campaignData.wife = Builder().Build();
  // Compares pointers: the level's own wife must come back, not a lookalike.
  EXPECT_EQ(Builder{.customPersonDetails = CustomPersonDetails::WIFE}.Build(), wife);
  const LogRecord log;
  // No daughter is set in this level. The builder still returns a person, so callers get no null,
  // and reports the gap in the log.
  EXPECT_TRUE(Builder{.customPersonDetails = CustomPersonDetails::DAUGHTER}.Build());
  EXPECT_THAT(log.lines, ElementsAre("Person details of DAUGHTER is null"));
}

TEST(PeopleChances, AreTheMeanOfTheDistricts) {
  const std::vector districts = {std::make_shared<DistrictBounds>(), std::make_shared<DistrictBounds>()};
  districts[0]->races = {80, 10, 10};
  districts[1]->races = {40, 50, 10};
  EXPECT_FLOAT_EQ(PeopleChances(districts).white, 0.6f);
  // The chances are running sums for comparing with a single draw. White is the mean of 80 and 40,
  // or 0.6; the mean of 10 and 50 adds 0.3, which makes 0.9.
  EXPECT_FLOAT_EQ(PeopleChances(districts).afam, 0.9f);
  // An empty list has no mean, so the default chances stand in.
  EXPECT_EQ(PeopleChances(decltype(districts)()).white, PeopleChances().white);
}

TEST(NamesDatabase, TakesTheCountrysFileOrTheDefault) {
  const TestFolders folders;
  NamesDatabase names;
  // Before any list is loaded a placeholder comes back; asking for a country with no files at all
  // throws.
  EXPECT_EQ(names.RandomName(Sex::MALE), "[name]");
  EXPECT_THROW(names.Initialize("HU"), std::runtime_error);

  engine::WriteFile(
      folders.Data() / "CountryCustomization/names.json",
      R"({"namesFiles": [{"file": "Hungary", "isoCodes": ["HU"]}, {"file": "Lost", "isoCodes": ["XX"]}]})");
  engine::WriteFile(folders.Data() / "Names/Default.xml", R"(<names>
    <femaleNames><string>Ann</string></femaleNames><maleSurnames><string>Lee</string></maleSurnames></names>)");
  engine::WriteFile(folders.Data() / "Names/Hungary.xml", R"(<names><format>{1} {0}</format>
    <femaleNames><string>Eva</string></femaleNames><maleSurnames><string>Nagy</string></maleSurnames>
    <femaleSurnames><string>Kis</string></femaleSurnames></names>)");
  // Codes match in any case. The default serves a listed file that does not exist, an unlisted
  // country and an empty code alike, and each call replaces the lists of the one before. Female
  // surnames fall back to the male ones where a file has none, hence Lee, and the Hungarian format
  // puts the surname first.
  for (const auto& [country, name] :
       {std::pair("hu", "Kis Eva"), {"XX", "Ann Lee"}, {"FR", "Ann Lee"}, {"", "Ann Lee"}}) {
    names.Initialize(country);
    EXPECT_EQ(names.FullName(names.RandomName(Sex::FEMALE), names.RandomSurname(Sex::FEMALE)), name) << country;
  }
}

TEST(NamesDatabase, TheShippedTableLeadsToListsWithoutTwins) {
  const std::string table = engine::ReadFile(DataFolder() / "CountryCustomization/names.json");
  // Matches names made of letters, digits and underscores, with one space after the colon. An
  // entry written otherwise would be skipped without a failure.
  const std::regex entry(R"re("file": "(\w+)")re");
  for (std::sregex_iterator at(table.begin(), table.end(), entry), end; at != end; ++at) {
    const std::string file = (*at)[1].str() + ".xml";
    const auto names = Serializer::LoadXml<Names>(DataFolder() / "Names" / file);
    for (const auto list : {&Names::maleNames, &Names::femaleNames, &Names::maleSurnames, &Names::femaleSurnames}) {
      std::vector<std::string> all = (*names).*list;
      // Sorting brings equal names together, so comparing neighbours finds every twin.
      std::ranges::sort(all);
      EXPECT_EQ(std::ranges::adjacent_find(all), all.end()) << file;
    }
  }
}

}  // namespace
}  // namespace corvantis
