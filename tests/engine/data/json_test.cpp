/*
 * Writes objects to JSON, reads them back and checks values, reported problems and refusals.
 * Graphs keep shared and weak pointers by means of "$id" and "$ref" and the class of an object by
 * "$type"; what doesn't fit is collected in problems, while text that is no JSON throws
 * invalid_argument. Records are a plainer form that reports nothing. The classes at the top
 * describe their members once, and both directions use that description.
 */
#include "engine/data/json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <deque>
#include <limits>
#include <map>

#include "engine/base/chance.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/base/value.h"
#include "engine/base/writtenlist.h"
#include "engine/data/path.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// NIGHT is 5 and not 1, so that an enumerator's value can be told from its position. Graphs hold
// the name, records the number.
enum class Duty { DAY, NIGHT = 5 };
ENUMERATORS(Duty, DAY, NIGHT)

struct Crew;

// The way back to the crew is weak because the crew owns its workers; shared pointers both ways
// would keep them alive for good.
struct Worker : Subscriber {
  static constexpr const char* typeName = "TestWorker";
  static void Describe(Members<Worker>& m);
  std::string name = "new";
  std::weak_ptr<Crew> crew;
  Ref<Worker> friendly;
};

// Its described base doesn't stand at its start.
struct Skill {
  virtual ~Skill() = default;
  float skill = 0.1f;
};
// A Worker pointer to a Doctor holds another address than a Doctor pointer, since Skill comes
// first. Members reached through the base go wrong if that shift is forgotten.
struct Doctor : Skill, Worker {
  static constexpr const char* typeName = "TestDoctor";
  static void Describe(Members<Doctor>& m);
  std::optional<int> patients;
};
// The registration lets a file name this class in "$type" where a Worker is declared.
REGISTER_TYPE(Doctor);

struct Crew {
  static constexpr const char* typeName = "TestCrew";
  static void Describe(Members<Crew>& m);
  std::vector<std::shared_ptr<Worker>> workers;
  std::shared_ptr<Worker> leader;
  int64_t started = 7;
};

struct Cell {
  static constexpr const char* typeName = "TestCell";
  static void Describe(Members<Cell>& m) { m("x", &Cell::x)("y", &Cell::y); }
  auto operator<=>(const Cell&) const = default;
  int x = 0, y = 0;
};

struct Day {
  static constexpr const char* typeName = "TestDay";
  // A day stands in the file as one string, such as "31. May". The ending is checked first, which
  // also gives atoi a point to stop at, so the text needs no terminator. "June" fails by its
  // ending, "0. May" by its number.
  static void Describe(Members<Day>& m) {
    m.Text([](const void* day) { return std::to_string(static_cast<const Day*>(day)->number) + ". May"; },
           [](void* day, std::string_view text) {
             return text.ends_with(". May") && (static_cast<Day*>(day)->number = std::atoi(text.data())) > 0;
           });
  }
  int number = 1;
};

struct Station {
  static constexpr const char* typeName = "TestStation";
  static void Describe(Members<Station>& m);
  std::vector<std::weak_ptr<Worker>> onCall;  // before those who own them
  std::vector<std::shared_ptr<Crew>> crews;
  std::shared_ptr<Crew> ready;
  std::weak_ptr<Station> self;
  Duty duty = Duty::DAY;
  std::map<std::string, Vector2> places;
  std::map<Cell, std::vector<int>> cells;
  std::map<Duty, bool> lights;
  std::array<float, 3> limits{1, 2, 3};
  std::deque<bool> doors;
  Day day;
  uint64_t key = 0;
  double pi = 3;
  std::string secret;
};

struct Journal {
  static constexpr const char* typeName = "TestJournal";
  static void Describe(Members<Journal>& m) {
    m("days", &Journal::days)("workers", &Journal::workers)("leader", &Journal::leader);
  }
  WrittenList<Cell> days;
  WrittenList<std::shared_ptr<Worker>> workers;
  std::shared_ptr<Worker> leader;
};

void Worker::Describe(Members<Worker>& m) {
  m("name", &Worker::name)("crew", &Worker::crew)("friendly", &Worker::friendly);
}
void Doctor::Describe(Members<Doctor>& m) { m.Base<Worker>()("skill", &Doctor::skill)("patients", &Doctor::patients); }
void Crew::Describe(Members<Crew>& m) {
  m("workers", &Crew::workers)("leader", &Crew::leader)("started", &Crew::started);
}
void Station::Describe(Members<Station>& m) {
  m("onCall", &Station::onCall)("crews", &Station::crews)("ready", &Station::ready)("self", &Station::self);
  m("duty", &Station::duty)("places", &Station::places)("cells", &Station::cells)("lights", &Station::lights);
  m("limits", &Station::limits)("doors", &Station::doors)("day", &Station::day)("key", &Station::key);
  m("pi", &Station::pi).NotSaved("secret", &Station::secret);
}

// Builds a graph of what is hard to carry over: a crew held by two shared pointers and one weak
// one, a station that points to itself, an empty slot among the workers, quotes and a line break
// in a name, and keys that are empty or hold a point. The caller owns it all through the station.
std::shared_ptr<Station> FilledStation() {
  constexpr float INF = std::numeric_limits<float>::infinity();
  auto station = std::make_shared<Station>();
  auto crew = std::make_shared<Crew>();
  auto ana = std::make_shared<Doctor>();
  auto ben = std::make_shared<Worker>();
  // 1e-45f rounds to the smallest float above zero, so it is lost if small numbers are flushed to
  // zero on the way.
  ana->name = "Ana \"A\"\n\xC3\xA9", ana->skill = 1e-45f, ana->patients = 3, ana->crew = crew;
  ben->friendly = ana.get();
  crew->workers = {ana, ben, nullptr};
  crew->leader = ana;
  station->onCall = {ben, ana};
  station->crews = {crew};
  station->ready = crew;
  station->self = station;
  station->duty = Duty::NIGHT;
  station->places = {{"a.b", {1.5f, -0.0f}}, {"", {0.1f, 1e30f}}};
  station->cells = {{{1, 2}, {3, 4}}, {{-1, 0}, {}}};
  station->lights = {{Duty::NIGHT, true}};
  // NaN equals nothing, not even itself, so these limits can be compared only by their text.
  station->limits = {INF, -INF, std::numeric_limits<float>::quiet_NaN()};
  station->doors = {true, false};
  station->day.number = 31;
  // This is 18446744073709551615, which no double holds exactly, so it must not pass through one
  // when read.
  station->key = ~uint64_t{0};
  station->pi = 3.141592653589793;
  station->secret = "hidden";
  return station;
}

TEST(JsonGraph, ComesBackAsTheSameGraph) {
  for (const JsonLayout layout : {JsonLayout::COMPACT, JsonLayout::INDENTED}) {
    Problems problems;
    const std::string text = WriteGraph(*FilledStation(), layout, problems);
    const auto station = ReadGraph<Station>(text, problems);
    ASSERT_EQ(ToText(problems), "") << text;
    const auto crew = station->ready;
    ASSERT_THAT(station->crews, ElementsAre(crew));
    ASSERT_EQ(crew->workers.size(), 3u);
    const auto ana = std::dynamic_pointer_cast<Doctor>(crew->workers[0]);
    ASSERT_TRUE(ana);
    EXPECT_EQ(ana->name, "Ana \"A\"\n\xC3\xA9");
    EXPECT_EQ(ana->skill, 1e-45f);
    EXPECT_EQ(ana->patients, 3);
    EXPECT_EQ(ana->crew.lock(), crew);
    EXPECT_EQ(crew->leader, ana);
    EXPECT_EQ(crew->workers[1]->friendly, ana.get());
    EXPECT_FALSE(crew->workers[2]);
    EXPECT_EQ(station->onCall[0].lock(), crew->workers[1]);
    EXPECT_EQ(station->onCall[1].lock(), ana);
    EXPECT_EQ(station->self.lock(), station);
    EXPECT_EQ(station->secret, "");
    // All else shows in the text.
    EXPECT_EQ(WriteGraph(*station, layout, problems), text);
    EXPECT_THAT(text, HasSubstr("\"NIGHT\""));
  }
}

TEST(JsonGraph, ObjectsThatNobodyOwnsAreLeftOut) {
  Problems problems;
  Station station;
  const auto stranger = std::make_shared<Worker>();
  // The list holds only a weak pointer, so the worker belongs to nothing in the graph. Its place
  // in the list stays, but empty, and no problem is reported.
  station.onCall = {stranger};
  const auto read = ReadGraph<Station>(WriteGraph(station, JsonLayout::COMPACT, problems), problems);
  EXPECT_EQ(ToText(problems), "");
  ASSERT_EQ(read->onCall.size(), 1u);
  EXPECT_TRUE(read->onCall[0].expired());
}

TEST(JsonGraph, RememberedListsAreWrittenAsTheyAreNow) {
  Journal journal;
  journal.days = {{1, 2}, {3, 4}};
  journal.workers = {std::make_shared<Worker>()};
  const auto expectWritten = [&](const std::string& days) {
    // Each state is written twice, since the second text may come from what the lists remembered
    // of the first.
    for (int time = 0; time < 2; ++time) {
      Problems problems;
      const std::string text = WriteGraph(journal, JsonLayout::COMPACT, problems);
      EXPECT_THAT(text, HasSubstr("{\"days\":" + days + ",\"workers\":[{"));
      const auto read = ReadGraph<Journal>(text, problems);
      EXPECT_EQ(ToText(problems), "") << text;
      EXPECT_EQ(read->leader, journal.leader ? read->workers[0] : nullptr);
    }
  };
  expectWritten(R"([{"x":1,"y":2},{"x":3,"y":4}])");
  // The first worker is now shared although neither list has changed. The leader must still be
  // read back as that same worker, so the text for workers depends on more than the list itself.
  journal.leader = *journal.workers.begin();
  expectWritten(R"([{"x":1,"y":2},{"x":3,"y":4}])");
  journal.days.Change().pop_back();
  expectWritten(R"([{"x":1,"y":2}])");
  // This pointer has an empty owner, so it refers to the journal on the stack without ever
  // deleting it. The path changes an entry without the test calling Change, and that must show in
  // the text as well.
  SetAt(Value(TypeOf<Journal>(), std::shared_ptr<Journal>(std::shared_ptr<void>(), &journal)), "days.0.x", 5);
  expectWritten(R"([{"x":5,"y":2}])");
  Problems problems;
  // Reading into an existing object replaces the days by one new Cell of zeros, while workers and
  // leader, which the text doesn't name, stay.
  ReadGraph(TypeOf<Journal>(), &journal, R"({"days": [{}]})", problems);
  expectWritten(R"([{"x":0,"y":0}])");
}

TEST(JsonGraph, MissingMembersKeepWhatTheConstructorGave) {
  Problems problems;
  const auto crew = ReadGraph<Crew>(R"({"workers": [{}, {"$type": "TestDoctor"}]})", problems);
  EXPECT_EQ(ToText(problems), "");
  EXPECT_EQ(crew->started, 7);
  EXPECT_EQ(crew->workers[1]->name, "new");
  EXPECT_EQ(ReadGraph<Crew>("null", problems), nullptr);
}

TEST(JsonGraph, SaysWhatDoesNotFit) {
  struct Case {
    const char* text;
    const char* problem;
  };
  // Reading reports what doesn't fit with the path to it and still returns a station. A map whose
  // key isn't text is a list of pairs, so in the cells case 7 is no pair and the second {"x": 1}
  // repeats a key. Where onCall refers to object 1, that object comes later, so its class can be
  // checked only once ready has been read.
  const Case cases[] = {
      {R"({"colour": 1})", R"(the whole: TestStation has no member "colour")"},
      {R"({"secret": "x"})", R"(the whole: TestStation has no member "secret")"},
      {R"({"duty": "DAWN"})", R"(duty: "DAWN" is no DAY|NIGHT)"},
      {R"({"crews": [{"started": "soon"}]})", R"(crews.0.started: "soon" is no whole number)"},
      {R"({"crews": [{"started": 1e300}]})", R"(crews.0.started: "1e300" is no whole number)"},
      {R"({"key": -1})", R"(key: "-1" is no whole number)"},
      {R"({"crews": 5})", R"(crews: "5" is no list of TestCrew)"},
      {R"({"ready": [1]})", "ready: a list is no TestCrew"},
      {R"({"pi": null})", "pi: null is no number"},
      {R"({"day": "June"})", R"(day: "June" is no TestDay)"},
      {R"({"limits": [1, 2, 3, 4]})", "limits: more than 3 values"},
      {R"({"limits": [1, 2]})", "limits: fewer than 3 values"},
      {R"({"lights": {"DUSK": true}})", R"(lights: "DUSK" is no DAY|NIGHT)"},
      {R"({"cells": [[{"x": 1}, [5]], [{"x": 1}, [6]], 7]})",
       "cells: an entry is no pair\ncells: a key stands there twice"},
      {R"({"duty": "DAY", "duty": "NIGHT"})", "duty: stands there twice"},
      {R"({"ready": {"$type": "TestStation"}})", R"(ready: "TestStation" is no TestCrew)"},
      {R"({"ready": {"$type": "std::string"}})", R"(ready: "std::string" is no TestCrew)"},
      {R"({"ready": {"$ref": 4}})", "ready: there is no object 4"},
      {R"({"onCall": [{"$ref": 1}], "ready": {"$id": 1}})", "onCall.0: TestCrew is no TestWorker"},
      {R"({"onCall": [{"name": "x"}]})", "onCall.0: an object that nothing owns"},
  };
  for (const Case& c : cases) {
    Problems problems;
    EXPECT_TRUE(ReadGraph<Station>(c.text, problems)) << c.text;
    EXPECT_EQ(ToText(problems), c.problem) << c.text;
  }
}

TEST(JsonGraph, RefusesWhatIsNoJson) {
  Problems problems;
  for (const std::string& text :
       {std::string(), std::string("{"), std::string("{\"pi\": 1} x"), std::string("{\"pi\": 1e999}"),
        std::string("{\"pi\"\n:,}"), std::string("\"\\ud800\""), std::string(1'000'000, '['),
        std::string("{\"ready\":") + std::string(1'000'000, '{')})
    EXPECT_THROW(ReadGraph<Station>(text, problems), std::invalid_argument) << text.substr(0, 20);
  try {
    ReadGraph<Station>("{\n\"pi\": }", problems);
  } catch (const std::invalid_argument& failure) {
    EXPECT_THAT(failure.what(), HasSubstr("line 2"));
  }
}

struct Link {
  static constexpr const char* typeName = "TestLink";
  static void Describe(Members<Link>& m) { m("next", &Link::next); }
  std::shared_ptr<Link> next;
};

// Each Hall takes more than 4 MiB, 4 << 20 bytes for seats alone, while "{}" costs the text two
// letters.
struct Hall {
  static constexpr const char* typeName = "TestHall";
  static void Describe(Members<Hall>& m) { m("halls", &Hall::halls); }
  std::vector<std::shared_ptr<Hall>> halls;
  std::array<char, 4 << 20> seats{};
};

TEST(JsonGraph, FewLettersCannotTakeAllMemory) {
  Problems problems;
  std::string text = R"({"halls":[{})";
  EXPECT_EQ(ReadGraph<Hall>(text + "]}", problems)->halls.size(), 1u);
  // This makes 101 halls, over 400 MiB from little more than 300 letters, which reading must
  // refuse. A single hall passed above, so it is the amount that counts and not the size of the
  // class.
  for (int i = 0; i < 100; ++i) text += ",{}";
  EXPECT_THROW(ReadGraph<Hall>(text + "]}", problems), std::invalid_argument);
}

TEST(JsonGraph, NeverWritesDeeperThanItReads) {
  auto chain = std::make_shared<Link>();
  // The text is read back even when writing reported a problem, for it must stay readable then
  // too.
  auto write = [&] {
    Problems problems;
    const std::string text = WriteGraph(*chain, JsonLayout::COMPACT, problems);
    EXPECT_NO_THROW(ReadGraph<Link>(text, problems));
    return ToText(problems);
  };
  // Starting from one link, this makes MAX_JSON_NESTING of them, the deepest chain that passes;
  // the link added later is one too many.
  for (int i = 1; i < MAX_JSON_NESTING; ++i) chain = std::make_shared<Link>(Link{chain});
  EXPECT_EQ(write(), "");
  chain = std::make_shared<Link>(Link{chain});
  EXPECT_EQ(write(), "objects are nested too deep");
  std::string deep;
  for (int i = 0; i < 100'000; ++i) deep += "{\"next\":";
  Problems problems;
  EXPECT_THROW(ReadGraph<Link>(deep + "null" + std::string(100'000, '}'), problems), std::invalid_argument);
}

// Described but not registered, so a file can't name it. Such an object is written as the Worker
// it also is, with a report that is no error.
struct Unnamed : Worker {
  static constexpr const char* typeName = "TestUnnamed";
  static void Describe(Members<Unnamed>& m) { m.Base<Worker>(); }
};

TEST(JsonGraph, ObjectsWhoseClassFilesCannotNameKeepWhatTheirBaseHolds) {
  Crew crew;
  crew.leader = std::make_shared<Unnamed>();
  crew.leader->name = "Ida";
  Problems problems;
  const std::string text = WriteGraph(crew, JsonLayout::COMPACT, problems);
  EXPECT_FALSE(HasErrors(problems));
  EXPECT_THAT(ToText(problems), HasSubstr("TestWorker"));
  EXPECT_EQ(ReadGraph<Crew>(text, problems)->leader->name, "Ida");
}

// What players, tools and broken disks make of a file must never end the game.
TEST(JsonGraph, SurvivesDamagedText) {
  Problems problems;
  const std::string whole = WriteGraph(*FilledStation(), JsonLayout::COMPACT, problems);
  const std::vector<std::string> values{"null",  "[]", "{}",  "{\"$ref\":1}", "{\"$ref\":2}",
                                        "\"x\"", "-1", "1e9", "true"};
  const std::vector<std::string> members{"\"$id\":1,",
                                         "\"$id\":2,",
                                         "\"$ref\":3,",
                                         "\"$type\":\"TestDoctor\",",
                                         "\"crew\":{\"$ref\":9},",
                                         "\"crews\":[{\"leader\":{\"$id\":9}}],"};
  // A fixed seed gives the same damage in each run, so a failure can be repeated.
  SeededRandom random(42);
  auto any = [&](const std::vector<std::string>& texts) { return texts[random.Below(static_cast<int>(texts.size()))]; };
  int read = 0;
  for (int round = 0; round < 1500; ++round) {
    std::string text = whole;
    for (int changes = 1 + random.Below(3); changes > 0; --changes) {
      // The search starts at a random letter and may find nothing up to the end; this change is
      // then dropped.
      const size_t place = text.find_first_of(":[{", random.Below(static_cast<int>(text.size())));
      if (place == std::string::npos) continue;
      const size_t start = place + 1;
      // After a brace goes a member, after a bracket a value with its comma, so the text can stay
      // valid JSON and get past the parser. After a colon, a plain value is exchanged up to the
      // next comma or brace, while an object or list is left as it is.
      if (text[place] == '{')
        text.insert(start, any(members));
      else if (text[place] == '[')
        text.insert(start, any(values) + ",");
      else if (text[start] != '{' && text[start] != '[')
        text.replace(start, text.find_first_of(",}", start) - start, any(values));
    }
    if (round % 10 == 0) text.resize(random.Below(static_cast<int>(text.size())));
    try {
      // What was read, however odd, must also be writable. Only invalid_argument is caught, so
      // another exception fails the test.
      if (const auto station = ReadGraph<Station>(text, problems)) {
        ++read;
        WriteGraph(*station, JsonLayout::COMPACT, problems);
      }
    } catch (const std::invalid_argument&) {
    }
  }
  // If nearly all texts were refused, odd graphs would hardly be tried, so more than half of the
  // 1500 must be read.
  EXPECT_GT(read, 800);
}

struct Record {
  static constexpr const char* typeName = "TestRecord";
  static void Describe(Members<Record>& m) {
    m("id", &Record::id)("population", &Record::population)("duty", &Record::duty)("box", &Record::box);
    m("parts", &Record::parts)("share", &Record::share).NotSaved("type", &Record::type);
  }
  int64_t id = 0;
  std::optional<int> population;
  Duty duty = Duty::DAY;
  std::shared_ptr<Rect> box;
  std::vector<Record> parts;
  // Not zero, so that a value kept from the constructor can be told from one read as zero.
  float share = 34;
  std::string type;
};

TEST(JsonRecord, IsWrittenPlain) {
  Record record;
  record.population = 5, record.duty = Duty::NIGHT, record.type = "mixed";
  // The enumerator is written as its number and the empty box as a Rect of zeros. The optional
  // population is left out though it holds 5, and so is type.
  EXPECT_EQ(WriteRecord(record), R"({"id":0,"duty":5,"box":{"x":0,"y":0,"width":0,"height":0},"parts":[],"share":34})");
}

TEST(JsonRecord, IsReadLeniently) {
  // A byte order mark is skipped, and members that are unknown, null or of the wrong kind are
  // passed over, so share keeps 34 both here and in the second part. 5.0 counts as the whole
  // number 5.
  const auto record = ReadRecord<Record>(
      "\xEF\xBB\xBF"
      R"({"share": "much", "population": 4, "type": "x", "new": [1],
      "parts": [{"id": 5.0}, {"duty": 5, "share": null}], "duty": 5, "box": {"x": 1.5}})");
  EXPECT_EQ(record->share, 34);
  EXPECT_EQ(record->population, std::nullopt);
  EXPECT_EQ(record->type, "");
  ASSERT_EQ(record->parts.size(), 2u);
  EXPECT_EQ(record->parts[0].id, 5);
  EXPECT_EQ(record->parts[1].duty, Duty::NIGHT);
  EXPECT_EQ(record->parts[1].share, 34);
  EXPECT_EQ(*record->box, (Rect{1.5f, 0, 0, 0}));
  EXPECT_THROW(ReadRecord<Record>("<html>"), std::invalid_argument);
}

}  // namespace
}  // namespace engine
