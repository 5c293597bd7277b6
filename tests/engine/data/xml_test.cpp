/*
 * Reads XML into described classes, writes it back and checks values, problems and refusals. An
 * XmlFile takes the text and parses it; ReadXml then fills the objects and collects in
 * file.problems, with line numbers, what doesn't fit. A document that is malformed or has the
 * wrong root throws invalid_argument instead.
 */
#include "engine/data/xml.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <map>

#include "engine/base/chance.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::Pair;

enum class Weight { UNKNOWN, MAIN, OPTIONAL };
ENUMERATORS(Weight, UNKNOWN, MAIN, OPTIONAL)

struct Step {
  virtual ~Step() = default;
  static constexpr const char* typeName = "TestStep";
  static void Describe(Members<Step>& m) { m("id", &Step::id).XmlAttribute()("delay", &Step::delay).XmlAttribute(); }
  std::string id;
  float delay = 0;
};
struct Timer : Step {
  static constexpr const char* typeName = "TestTimer";
  static void Describe(Members<Timer>& m) { m.Base<Step>()("script", &Timer::script).XmlText(); }
  std::string script;
};
REGISTER_TYPE(Timer);

struct Module {
  static constexpr const char* typeName = "TestModule";
  static void Describe(Members<Module>& m) {
    m.XmlElement("storyModule")("id", &Module::id).XmlAttribute().XmlRequired();
    m("weight", &Module::weight).Xml("priority").XmlAttribute();
    // These names replace the enumerators' own, so "main" is read and "MAIN" refused. OPTIONAL has
    // no name here; it is what the constructor gives.
    m.XmlNames<Weight>({{"none", Weight::UNKNOWN}, {"main", Weight::MAIN}});
    // Flat entries stand right in the module with no element around them, and other elements may
    // come between. The element's name chooses the class, Step or Timer.
    m("steps", &Module::steps).XmlFlat().XmlItem<Step>("step").XmlItem<Timer>("timer");
    m("mails", &Module::mails).Xml("mail").XmlFlat()("names", &Module::names)("storm", &Module::storm).XmlAttribute();
    m("winds", &Module::winds)("first", &Module::first)("level", &Module::level)("texts", &Module::texts);
    // A file that sets runs is told that nobody reads it, but link is read, because it is declared
    // an attribute.
    m.NotSaved("runs", &Module::runs).NotSaved("link", &Module::link).XmlAttribute();
  }
  std::string id;
  Weight weight = Weight::OPTIONAL;
  std::vector<std::shared_ptr<Step>> steps;
  // The list starts with one entry, which stays if the file has no mail and gives way if it has
  // some.
  std::vector<Step> mails{{}};
  std::vector<std::string> names;
  std::deque<bool> storm;
  std::vector<float> winds;
  std::shared_ptr<Step> first;
  std::optional<int> level;
  std::map<std::string, std::string> texts;
  int runs = 0;
  int link = 0;
};

struct Book {
  static constexpr const char* typeName = "TestBook";
  static void Describe(Members<Book>& m) {
    m.XmlElement("data")("modules", &Book::modules).Xml("storyModule").XmlFlat();
  }
  std::vector<Module> modules;
};

TEST(Xml, DocumentsAreReadAsTheirClassesSay) {
  XmlFile file(R"(<?xml version="1.0"?>
    <!DOCTYPE data [<!ENTITY secret SYSTEM "file:///etc/passwd">]>
    <data xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance">
      <storyModule id="a &amp; b" priority="main" storm="true 0 false" link="4">
        <timer id="t" delay="1.5">x &gt; 1</timer>
        <mail id="m1"/><step id="s"/><mail id="m2"/>
        <names><string>Jan</string><string/></names>
        <winds><float>1e3</float></winds>
        <first xsi:type="TestTimer" id="f">&secret;</first>
        <level>3</level>
        <texts><value>1</value><key>one</key><key>two</key><value></value></texts>
      </storyModule>
      <storyModule id="b" priority="none"/>
    </data>)",
               "book.xml");
  const auto book = ReadXml<Book>(file);
  EXPECT_EQ(ToText(file.problems), "");
  ASSERT_EQ(book->modules.size(), 2u);
  const Module& a = book->modules[0];
  EXPECT_EQ(a.id, "a & b");
  EXPECT_EQ(a.weight, Weight::MAIN);
  ASSERT_EQ(a.steps.size(), 2u);
  EXPECT_EQ(dynamic_cast<const Timer&>(*a.steps[0]).script, "x > 1");
  EXPECT_EQ(a.steps[0]->delay, 1.5f);
  EXPECT_EQ(a.steps[1]->id, "s");
  ASSERT_EQ(a.mails.size(), 2u);
  EXPECT_EQ(a.mails[1].id, "m2");
  EXPECT_THAT(a.names, ElementsAre("Jan", ""));
  EXPECT_THAT(a.storm, ElementsAre(true, false, false));
  EXPECT_THAT(a.winds, ElementsAre(1000));
  // The entity is not looked up but stays as it was written, so the file it names is not drawn in.
  EXPECT_EQ(dynamic_cast<const Timer&>(*a.first).script, "&secret;");
  EXPECT_EQ(a.level, 3);
  // A value may stand before its key. The key "two" has an empty value and leaves no entry.
  EXPECT_THAT(a.texts, ElementsAre(Pair("one", "1")));
  EXPECT_EQ(a.link, 4);
  EXPECT_EQ(book->modules[1].weight, Weight::UNKNOWN);
  EXPECT_EQ(book->modules[1].mails.size(), 1u);
}

TEST(Xml, SaysWhereSomethingIsWrongAndGoesOn) {
  XmlFile file(R"(<data>
  <storyModule id="a"
               speed="5"
               runs="1">
    <scene/>
    <step delay="soon"/>
    <step delay="2"/>
    text
    <names><text/></names>
    <level>3<b/></level>
    <level>4</level>
  </storyModule>
  <storyModule/>
  <storyModule id="c" priority="MAIN"/>
  <storyModule id="d" storm="true maybe"/>
  <storyModule id="e"><first xsi:type="TestModule"/></storyModule>
  <storyModule id="e"><level>2147483647</level></storyModule>
  <storyModule id="f"/>
</data>)",
               "book.xml");
  const auto book = ReadXml<Book>(file);
  // Stray text is reported at the line where its element begins, 2, and not at its own, 8.
  EXPECT_EQ(ToText(file.problems),
            "book.xml:3: nobody reads the attribute speed\n"
            "book.xml:4: nobody reads the attribute runs\n"
            "book.xml:5: nobody reads the element <scene>\n"
            "book.xml:6: delay=\"soon\", expected number\n"
            "book.xml:2: nobody reads the text in <storyModule>\n"
            "book.xml:9: nobody reads the element <text>, expected <string>\n"
            "book.xml:10: nobody reads the element <b>\n"
            "book.xml:11: a second <level>, expected one\n"
            "book.xml:13: <storyModule> without id, expected text\n"
            "book.xml:14: priority=\"MAIN\", expected none|main\n"
            "book.xml:15: storm=\"true maybe\", expected list of truth value\n"
            "book.xml:16: <first>, expected TestStep\n"
            "book.xml:17: <level>2147483647, expected whole number");
  // The six modules before f each have a fault and are dropped whole, yet reading goes on to the
  // end.
  ASSERT_EQ(book->modules.size(), 1u);
  EXPECT_EQ(book->modules[0].id, "f");
}

TEST(Xml, RefusesWhatIsNoDocumentOfTheKind) {
  // Parsing and reading both stand in the try because either may throw: unmatched tags fail in the
  // first, a wrong root in the second.
  auto failure = [](const std::string& text) -> std::string {
    try {
      XmlFile file(text, "f.xml");
      ReadXml<Book>(file);
    } catch (const std::invalid_argument& failure) {
      return failure.what();
    }
    return "none";
  };
  EXPECT_EQ(failure("<data>\n<a></b></data>"), "f.xml:2: what ends isn't what was begun last, at \"/b\"");
  EXPECT_EQ(failure("\n<mails/>"), "f.xml:2: <mails>, expected <data>");
  EXPECT_THAT(failure(""), testing::StartsWith("f.xml"));
}

TEST(Xml, WhatIsWrittenIsReadAgain) {
  Book book;
  Module& module = book.modules.emplace_back();
  // XML parsers turn plain line breaks and tabs in an attribute into spaces, so these must be
  // written as character references to come back.
  module.id = " <\"&'>\n\t\xC3\xA9 ", module.weight = Weight::MAIN;
  auto timer = std::make_shared<Timer>();
  timer->script = "a < b", timer->delay = 0.1f;
  module.steps = {std::make_shared<Step>(), timer};
  module.names = {"", " ", "two\nlines"};
  module.storm = {true, false}, module.winds = {1.5f}, module.first = timer, module.level = 4;
  module.texts = {{"k", "v"}};
  const std::string text = WriteXml(book);
  XmlFile file(text, "written.xml");
  const auto read = ReadXml<Book>(file);
  EXPECT_EQ(ToText(file.problems), "") << text;
  EXPECT_EQ(WriteXml(*read), text);
  EXPECT_EQ(read->modules[0].id, module.id);
  EXPECT_EQ(read->modules[0].names, module.names);
  EXPECT_TRUE(std::dynamic_pointer_cast<Timer>(read->modules[0].first));

  XmlFile strict(text, "written.xml");
  // first holds a Timer where a Step is declared. With derived classes forbidden it can't be read,
  // and the module is dropped with it.
  strict.derivedClasses = false;
  EXPECT_TRUE(ReadXml<Book>(strict)->modules.empty());
}

struct Nested {
  static constexpr const char* typeName = "TestNested";
  static void Describe(Members<Nested>& m) { m("next", &Nested::next); }
  std::shared_ptr<Nested> next;
};

TEST(Xml, DeepDocumentsAreRefused) {
  std::string text = "<TestNested>";
  // Such depth is refused while parsing, before ReadXml makes an object, so it can't exhaust the
  // stack there.
  for (int i = 0; i < 100'000; ++i) text += "<next>";
  for (int i = 0; i < 100'000; ++i) text += "</next>";
  EXPECT_THROW(XmlFile(text + "</TestNested>", "deep.xml"), std::invalid_argument);
  auto loop = std::make_shared<Nested>();
  // A loop has no end in XML, so writing must give up with an exception rather than run on.
  loop->next = loop;
  EXPECT_THROW(WriteXml(*loop), std::invalid_argument);
  // Without this the object would own itself and never be freed.
  loop->next = nullptr;
}

TEST(Xml, SurvivesDamagedText) {
  Book book;
  book.modules.resize(3);
  book.modules[1].steps = {std::make_shared<Timer>()};
  book.modules[2].texts = {{"k", "v"}};
  const std::string whole = WriteXml(book);
  // Among these are key tags without a partner, an attribute that may already be there, a
  // reference to character zero and a lone quote.
  const char* const pieces[] = {"<key>", "</key>", "<timer/>",     " id=\"1\"", "<storyModule id='x'/>",
                                "&#0;",  "\"",     "<![CDATA[x]]>"};
  SeededRandom random(7);
  int read = 0;
  for (int round = 0; round < 2000; ++round) {
    std::string text = whole;
    for (int changes = 1 + random.Below(3); changes > 0; --changes) {
      const size_t place = text.find_first_of("<> ", random.Below(static_cast<int>(text.size())));
      // Replacing no letters inserts the piece, either before or after the letter found.
      if (place != std::string::npos) text.replace(place + random.Below(2), 0, pieces[random.Below(std::size(pieces))]);
    }
    try {
      XmlFile file(text, "f.xml");
      WriteXml(*ReadXml<Book>(file));
      // Counted only once the text has been read and the result written again.
      ++read;
    } catch (const std::invalid_argument&) {
    }
  }
  // Enough damaged texts must get through, or writing what was read from them would go untested.
  EXPECT_GT(read, 200);
}

}  // namespace
}  // namespace engine
