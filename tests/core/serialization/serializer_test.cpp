/*
 * Sends small object graphs through JSON and XML files and compares what comes back. The types
 * describe their members themselves, and a registered name lets a derived class be found again
 * behind a pointer to its base. The fixture collects every logged message above plain information,
 * so a test can demand silence as well as certain complaints. Broken input either throws or is
 * logged, depending on the function.
 */
#include "core/serialization/serializer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/collections/stringnicedictionary.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// The virtual destructor makes the class polymorphic, which the casts to Nurse below rely on.
struct Mate {
  virtual ~Mate() = default;
  static constexpr const char* typeName = "TestMate";
  static void Describe(engine::Members<Mate>& m) { m("name", &Mate::name).XmlAttribute()("next", &Mate::next); }
  std::string name;
  std::shared_ptr<Mate> next;
};
struct Nurse : Mate {
  static constexpr const char* typeName = "TestNurse";
  static void Describe(engine::Members<Nurse>& m) { m.Base<Mate>(); }
};
REGISTER_TYPE(Nurse);
// Neither registered nor given a name of its own: it inherits that of Mate, and writing one has to
// raise a warning.
struct Stranger : Mate {};

struct Team {
  static constexpr const char* typeName = "TestTeam";
  static void Describe(engine::Members<Team>& m) { m("mates", &Team::mates)("size", &Team::size); }
  std::vector<std::shared_ptr<Mate>> mates;
  // The default shows whether a member was read or left alone.
  int size = 4;
};

class SerializerTest : public testing::Test {
 protected:
  std::vector<std::string> errors;
  // Declared after the list it fills, so it is destroyed first and can't write into a list that is
  // gone.
  engine::LogListener listener = engine::ListenToLog([this](const engine::LogMessage& message) {
    if (message.level != engine::LogLevel::INFO) errors.push_back(message.text);
  });
  TemporaryFolder folder;
  std::filesystem::path file = folder / "team.json";
  Team team;
};

TEST_F(SerializerTest, GraphsGoToFilesAndBack) {
  team.mates = {std::make_shared<Nurse>(), std::make_shared<Mate>()};
  team.mates[1]->next = team.mates[0];
  Serializer::SaveObjectGraph(file, team);
  EXPECT_EQ(engine::ReadFile(file), Serializer::TextForFile(file, team));
  const auto read = Serializer::LoadObjectGraph<Team>(file);
  EXPECT_TRUE(std::dynamic_pointer_cast<Nurse>(read->mates[0]));
  // Both pointers must lead to the same object, not to two equal ones. Comparing the pointers
  // tells these apart.
  EXPECT_EQ(read->mates[1]->next, read->mates[0]);
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_THROW(Serializer::LoadObjectGraph<Team>(folder / "none.json"), std::filesystem::filesystem_error);
}

TEST_F(SerializerTest, WarningsAreLoggedAndTheFileIsWritten) {
  team.mates = {std::make_shared<Stranger>()};
  Serializer::SaveObjectGraph(file, team);
  // A summary comes first, then a line with the file's name and the reason.
  EXPECT_THAT(errors, ElementsAre("SaveObjectGraph hasWarning", HasSubstr("team.json: an object was written as")));
  // The object itself isn't lost, since the list still has one entry.
  EXPECT_EQ(Serializer::LoadObjectGraph<Team>(file)->mates.size(), 1u);
}

TEST_F(SerializerTest, FailuresLeaveTheFileAsItIs) {
  Serializer::SaveObjectGraph(file, team);
  const std::string before = engine::ReadFile(file);
  // Each new mate points to the one before, which makes a chain of 300 objects inside each other,
  // too deep to be written.
  for (int i = 0; i < 300; ++i) {
    auto mate = std::make_shared<Mate>();
    mate->next = team.mates.empty() ? nullptr : team.mates[0];
    team.mates = {mate};
  }
  Serializer::SaveObjectGraph(file, team);
  EXPECT_THAT(errors, ElementsAre("SaveObjectGraph fail", HasSubstr("nested"), HasSubstr("nested")));
  // The text has to be complete before the file is opened for writing, or the earlier content
  // would be gone.
  EXPECT_EQ(engine::ReadFile(file), before);
}

TEST_F(SerializerTest, AnythingWrongInAGraphButAnUnknownMemberThrows) {
  EXPECT_EQ(Serializer::ParseObjectGraph<Team>("{}")->size, 4);
  EXPECT_EQ(Serializer::ParseObjectGraph<Team>("null"), nullptr);
  // The misspelt member is passed over and the default remains.
  EXPECT_EQ(Serializer::ParseObjectGraph<Team>(R"({"sise": 5})")->size, 4);
  EXPECT_THROW(Serializer::ParseObjectGraph<Team>(R"({"size": "many"})"), std::invalid_argument);
  // The last parenthesis belongs to the raw string, so the closing brace is missing from the text.
  EXPECT_THROW(Serializer::ParseObjectGraph<Team>(R"({"size": 5)"), std::invalid_argument);
  EXPECT_EQ(Serializer::ParseJsonFast<Team>(R"({"sise": 5})")->size, 4);
}

TEST_F(SerializerTest, DocumentsKeepDerivedClassesUnlessReadForTheirOwnAlone) {
  team.mates = {std::make_shared<Nurse>()};
  Serializer::SaveXml(file, team);
  EXPECT_TRUE(std::dynamic_pointer_cast<Nurse>(Serializer::LoadXml<Team>(file)->mates.at(0)));
  EXPECT_THAT(errors, ElementsAre());
  // This parser knows Team and what it names, not classes derived from them, so the nurse is
  // dropped with a message. The name given here serves the messages alone, as the text comes from
  // the other file.
  EXPECT_TRUE(Serializer::GetVerboseXmlParser<Team>("team.xml")(engine::ReadFile(file))->mates.empty());
  EXPECT_THAT(errors, ElementsAre("team.xml:4: <TestMate>, expected TestMate"));
}

struct Labels {
  static constexpr const char* typeName = "TestLabels";
  static void Describe(engine::Members<Labels>& m) { m("texts", &Labels::texts); }
  StringNiceDictionary texts;
};

TEST_F(SerializerTest, DictionariesOfTextsArePairsOfElements) {
  Labels labels{{{"z", "1"}, {"a", "2"}}};
  // An entry with an empty text doesn't come back. The others keep the order they were added in, z
  // before a.
  labels.texts.Add("empty", "");
  Serializer::SaveXml(file, labels);
  EXPECT_THAT(Serializer::LoadXml<Labels>(file)->texts, ElementsAre(Pair("z", "1"), Pair("a", "2")));
  // Within a pair the value may stand before the key. A key that occurs again is logged and the
  // first text stays.
  const auto read = Serializer::LoadXmlFromText<Labels>(
      "<TestLabels><texts><value>1</value><key>a</key><key>a</key><value>2</value></texts></TestLabels>");
  EXPECT_THAT(read->texts, ElementsAre(Pair("a", "1")));
  EXPECT_THAT(errors, ElementsAre("document:1: a second a, expected one"));
}

}  // namespace
}  // namespace corvantis
