/*
 * Checks how incident files are read, from faulty XML to the popularity that tags give. Most tests
 * write files into a temporary data folder, load them all through IncidentTypes and compare the
 * surviving ids and the log with what was written. Writing has to come before loading, since the
 * types are read when the object is made. Entries of the older report format go the same way and
 * are compared with the newer templates and scripts they turn into. A few tests parse a text
 * directly and need no folder.
 */
#include "content/incidents/incidenttypes.h"

#include <gmock/gmock.h>

#include "config/config.h"
#include "config/technicalconfig.h"
#include "content/incidents/incidentpopularities.h"
#include "engine/files/file.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct IncidentFiles : testing::Test {
  void Write(const std::string& name, const std::string& text) {
    engine::WriteFile(data.Path() / "Incidents" / name, text);
  }
  // Points the game at the temporary folder and keeps the current user folder. The data folder
  // stays switched after the call, so a test that needs shipped content must set it back.
  IncidentTypes Load() {
    engine::SetGameFolders({data.Path(), engine::GameFolders().user});
    return IncidentTypes();
  }

  RunningLevel game;
  TemporaryFolder data;
  LogRecord log;
};

// Faults differ in reach: malformed XML or a wrong root costs the file, a bad property costs its
// incident, while an unknown tag, place or attribute is merely logged and the incident odd stays.
TEST_F(IncidentFiles, WhatIsBrokenCostsOnlyItselfAndIsNamedByFileAndLine) {
  Write("a.xml", "<incidentTypes>\n<incident id='cut'>\n</incidentTypes>");
  Write("b.xml", R"x(<incidentTypes>
    <incident id="first" properties="popularity = 1"/>
    <incident id="misspelt" properties="poplarity = 1"/>
    <incident id="half"><scene properties="searchWork = 1.5"/></incident>
    <incident id="odd" properties="tag = L(fog{1})"><scene poi="moon" colour="red"/></incident>
  </incidentTypes>)x");
  Write("c.xml", "<data/>");
  // Inactive through its root element, this file adds no type, and the test expects no message for
  // it.
  Write("d.xml", "<incidentTypes properties='active = 0'><incident id='off'/></incidentTypes>");
  // A later file replaces a type of the same id: popularity goes from 1 to 2, yet first keeps its
  // place ahead of odd.
  Write("e.xml", "<incidentTypes><incident id='first' properties='popularity = 2'/></incidentTypes>");

  Config::instance().devConfig.optimizationConfig->hideDebugAnoyingLogs = false;
  const IncidentTypes types = Load();
  EXPECT_THAT(types.GetIncidentTypeIds(), ElementsAre("first", "odd"));
  EXPECT_EQ(types.GetIncidentTypeByID("first")->popularity, 2);
  // Place and reason must stand in the same log line, so a right reason given for the wrong line
  // does not pass.
  for (const auto& [where, what] : {std::pair("a.xml:3", "Failed to load"),
                                    {"b.xml:3", "poplarity"},
                                    {"b.xml:4", "searchWork"},
                                    {"b.xml:5", "fog"},
                                    {"incident odd", "moon"},
                                    {"b.xml:5", "colour"},
                                    {"c.xml:1", "<incidentTypes>"}})
    EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr(where), HasSubstr(what))));
}

std::string LegacyFile(std::initializer_list<std::string> entries) {
  std::string text = "<data><reportTypes>";
  for (const std::string& attributes : entries)
    text += "\n<report opinionEffect='4' popularity=' 1.5' visibility='1' searcharea='2' " + attributes + "/>";
  return text + "</reportTypes></data>";
}

TEST_F(IncidentFiles, AnEntryOfTheOlderFormatBecomesATypeWhoseScriptsRun) {
  Write("old.xml", LegacyFile({"id='rep_bar_rep_fight' type='crime' tag='night{1}' timeToReact='6e2' poi='road' "
                               "criminalsNumber='2' criminalsArmed='0.25' prisonChance='1' injuriedLight='3' "
                               "injuriedHeavy='1' techwork='[10, 20]' firework='30' bombwork='5'",
                               "id='fine' timeToReact='1' poi='Hospital' criminalsNumber='1' bill='50' billRange='25' "
                               "prisonChance='0.5' fightRisk='0.3' injuriedLight='1'"}));
  const IncidentTypes types = Load();
  // The old ids lose each rep_ and gain a prefix: rep_bar_rep_fight becomes legacy911_bar_fight.
  const auto fight = types.GetIncidentTypeByID("legacy911_bar_fight"),
             fine = types.GetIncidentTypeByID("legacy911_fine");
  ASSERT_TRUE(fight && fine);
  EXPECT_THAT(fight->type, ElementsAre("crime"));
  // The 600 comes from 6e2, so exponents are understood. The search size is the searcharea of 2
  // that LegacyFile adds.
  EXPECT_EQ(std::tuple(fight->timeToReact, fight->popularity, fight->searchSize, fight->stage),
            std::tuple(600.f, 1.5f, 2, int64_t{0}));
  const IncidentSceneTemplate &bar = fight->scenes.at(0), &street = fine->scenes.at(0);
  EXPECT_EQ(bar.id, "legacy911_bar_fight_scene");
  EXPECT_EQ(bar.properties.raw, "isActive=1;location = AtPOI(border_road);");
  // Suspects are numbered from 0, so the second of two is criminalsNumber1.
  EXPECT_EQ(bar.suspects.at(1).id, "criminalsNumber1");
  // An armed chance of 0.25 leaves 0.75 for fists; the two weights sum to 1.
  EXPECT_EQ(bar.suspects.at(1).properties.raw, "isActive=1;prison = 1;weapon = [0.75:e_fist | 0.25:e_pistol];");
  // The entry asks for three lightly and one heavily injured, yet one template results, and its
  // health range is the heavy one. The light range, 0.5 to 0.9, shows in the other incident.
  ASSERT_EQ(bar.injured.size(), 1u);
  EXPECT_THAT(bar.injured[0].properties.raw, HasSubstr("hp = [0.1, 0.5];"));
  EXPECT_EQ(bar.techWork.size() + bar.fireWork.size() + bar.defuseBombWork.size(), 3u);
  EXPECT_THAT(street.properties.raw, HasSubstr("AtPOI(building)"));
  EXPECT_THAT(street.injured.at(0).properties.raw, HasSubstr("hp = [0.5, 0.9];"));
  // Single numbers become ranges: a bill of 50 with a range of 25 runs from 50 to 75, while the
  // prison chance and fight risk become upper ends above 0.
  EXPECT_EQ(street.suspects.at(0).properties.raw,
            "isActive=1;bill = [50, 75];prison = [0 , 0.5];aggressiveness = [0, 0.3];");

  // Building runs the converted scripts against the shipped data, so the folder is set back first.
  // The log is emptied to leave only what building itself says.
  engine::SetGameFolders({DataFolder(), engine::GameFolders().user});
  log.lines.clear();
  EXPECT_TRUE(BuildWithoutCity(fight) && BuildWithoutCity(fine));
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

// An old entry whose id a newer type already holds is passed over before its attributes are
// checked: rep_new lacks timeToReact, but reading goes on to rep_kept. The entry late then ends
// the file, so lost is never reached although it is sound.
TEST_F(IncidentFiles, AFileOfTheOlderFormatYieldsToNewerTypesAndEndsAtItsFirstFault) {
  Write("a.xml", "<incidentTypes><incident id='rep_new'/></incidentTypes>");
  Write("b.xml",
        LegacyFile({"id='rep_new'", "id='rep_kept' timeToReact='1'", "id='late'", "id='lost' timeToReact='1'"}));
  // Both rep_kept and kept turn into legacy911_kept. Between two old entries the second is a
  // fault, unlike the quiet yielding to a newer type.
  Write("c.xml", LegacyFile({"id='kept' timeToReact='2'"}));
  // Two thousand million suspects must be refused from the number alone, before a template is made
  // for each.
  Write("d.xml", LegacyFile({"id='crowd' timeToReact='1' criminalsNumber='2000000000'"}));
  Write("e.xml", "<data><reportTypes>words</reportTypes></data>");
  EXPECT_THAT(Load().GetIncidentTypeIds(), ElementsAre("rep_new", "legacy911_kept"));
  for (const char* fault : {"b.xml:4: timeToReact", "c.xml:2: legacy911_kept", "d.xml:2: criminalsNumber", "e.xml:1"})
    EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr("Failed to load"), HasSubstr(fault))));
}

TEST_F(IncidentFiles, AnIncidentWithMorePartsThanAMapHoldsIsLeftOut) {
  std::string scenes;
  // Each of the 200 scenes brings one injured, and the message counts both kinds together as 400.
  // The small incident after it in the same file still loads.
  for (int i = 0; i < 200; ++i) scenes += "<scene><injured/></scene>";
  Write("a.xml",
        "<incidentTypes><incident id='rep_town'>" + scenes + "</incident><incident id='rep_new'/></incidentTypes>");
  EXPECT_THAT(Load().GetIncidentTypeIds(), ElementsAre("rep_new"));
  EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr("a.xml:1"), HasSubstr("rep_town"), HasSubstr("400 scenes"))));
}

TEST_F(IncidentFiles, IdsThatSavesWouldHoldForEachDutyHaveAGreatestLength) {
  // At 101 bytes the id is refused, whether it comes as an attribute, as the id property or as a
  // type.
  const std::string longId(101, 'x');
  std::string many = "type = L(a";
  // This makes 21 entries of one letter. None is long, so here it is the list as a whole that is
  // refused.
  for (int i = 0; i < 20; ++i) many += ", a";
  Write("a.xml", "<incidentTypes><incident id='" + longId + "'/>\n<incident id='a' properties=\"id = '" + longId +
                     "'\"/>\n<incident id='b' properties=\"type = '" + longId +
                     "'\"/>\n<incident id='c' properties=\"" + many + ")\"/><incident id='rep_new'/></incidentTypes>");
  EXPECT_THAT(Load().GetIncidentTypeIds(), ElementsAre("rep_new"));
  for (const char* line : {"a.xml:1: an id of 101 bytes", "a.xml:2", "a.xml:3", "a.xml:4"})
    EXPECT_THAT(log.lines, Contains(HasSubstr(line)));
}

TEST_F(IncidentFiles, EntitiesOfADocumentTypeAreNotExpanded) {
  const auto call = IncidentListData::FromString(
      "<!DOCTYPE data [<!ENTITY x SYSTEM 'file:///etc/hostname'>]><data><id>&x;</id></data>", "call.xml");
  // The reference stays as the plain text that was written, so nothing from the file it names gets
  // into the id.
  EXPECT_EQ(call.id, "&x;");
  // 5 << 20 is 5,242,880 spaces; a text of that size ends in an exception.
  EXPECT_THROW(IncidentListData::FromString("<data>" + std::string(5 << 20, ' ') + "</data>", "call.xml"),
               std::exception);
}

// A place name is matched after trimming and changing to capitals. Needing that costs one log
// line, which quotes the text with its spaces; BANK matches as it stands. The scene without a
// place adds nothing to the list.
TEST_F(IncidentFiles, ScenesNameTheirPlacesAndSearches) {
  const auto type = WrittenType(R"(<incident id="t"><scene poi=" hospital "/><scene/>
    <scene poi="BANK" properties="searchArea = 2; searchWork = 3"><searchWork id="own"/></scene></incident>)");
  EXPECT_THAT(type->GetPOIRequired(), ElementsAre(PoiType::HOSPITAL, PoiType::BANK));
  EXPECT_THAT(log.lines, ElementsAre("ToUpper poiType for incydent  hospital , error for incident t"));
  // This scene has both a written search and a searchWork property, yet ends up with one search,
  // whose work amount is the property's 3.
  ASSERT_EQ(type->scenes[2].searchWork.size(), 1u);
  EXPECT_EQ(type->scenes[2].searchWork[0].properties.raw, "isActive=1;workAmount = 3; onsiteItemType= SEARCH;");
}

TEST_F(IncidentFiles, ALevelMayOverrideThePopularities) {
  Write("a.xml", "<incidentTypes><incident id='a' properties='popularity = 1'/><incident id='b'/></incidentTypes>");
  IncidentTypes types = Load();
  // With this setting a type that the level does not name drops to 0 instead of keeping its own
  // popularity, here 1 for a. The unknown id in the level's list does no harm.
  game.Level().devSettings.incidentNullPopularities = true;
  game.Level().incidentPopularities = {{{"b", 5}, {"unknown", 1}}};
  types.SetPopularities(game.Level());
  EXPECT_EQ(types.GetIncidentTypeByID("a")->popularity, 0);
  EXPECT_EQ(types.GetIncidentTypeByID("b")->popularity, 5);
}

// Each tag that holds brings its number times the strength of its condition, and the average is
// added to the base popularity of 2. In the first case rain gives 0.5 and night 3, so the result
// is 2 + 3.5 / 2 = 3.75. If none holds, the 2 stays.
TEST_F(IncidentFiles, TagsChangeThePopularityByTheAverageOfThoseThatHold) {
  using enum IncidentTagType;
  const struct {
    // Appended after stage = 1 in the same text, so a case that gives its own stage overrides it;
    // stages 0 and 2 both end in 0.
    const char* properties;
    // A combined tag needs both its conditions: night_rain pulls the result down to 0 at night but
    // has no effect by day, where rain alone gives 3. With strengths 0.5 and 1 it counts with
    // their mean, 2 + 2 * 0.75 = 3.5, and the 9 of rain_night takes no part.
    std::map<IncidentTagType, float> conditions;
    // A tag written as {0} rules the incident out while it holds, even at strength 0.1 and beside
    // a day{5}. Written as {0.0} it is an ordinary number that adds nothing, so the 2 stays. The
    // fog{0} case does not hold and blocks nothing.
    float expected;
  } cases[] = {{"tag = L(rain{1}, night{3})", {{Rain, 0.5f}, {Night, 1}}, 3.75f},
               {"tag = L(rain{1}, night{3})", {{Day, 1}}, 2},
               {"tag = L(rain{1}, night_rain{-4})", {{Rain, 1}, {Night, 1}}, 0},
               {"tag = L(rain{1}, night_rain{-4})", {{Rain, 1}, {Day, 1}}, 3},
               {"tag = L(night_rain{2}, rain_night{9})", {{Rain, 0.5f}, {Night, 1}}, 3.5f},
               {"tag = L(snow{0}, day{5})", {{Snow, 0.1f}, {Day, 1}}, 0},
               {"tag = L(snow{0.0}, event_fire{7})", {{Snow, 1}}, 2},
               {"tag = L(fog{0}, rain{1})", {{Rain, 1}}, 3},
               {"needsPower = True; needsCalm = True; tale = dough", {{Day, 1}}, 2},  // as older mods have it
               {"tag = 'rain{ +0.5 }'", {{Rain, 1}}, 2.5f},
               {"tag = day{1}; stage = 2", {{Day, 1}}, 0},
               {"tag = day{1}; stage = 0", {{Day, 1}}, 0}};
  for (const auto& [properties, conditions, expected] : cases) {
    const auto type =
        WrittenType(std::string("<incident properties=\"stage = 1; popularity = 2; ") + properties + "\"/>");
    IncidentPopularities popularities(type);
    type->parsedTags.RecalculatePopularity(conditions, popularities);
    EXPECT_FLOAT_EQ(popularities.recalculatedPopularity, expected) << properties;
  }
}

}  // namespace
}  // namespace corvantis
