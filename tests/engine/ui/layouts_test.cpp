/*
 * Checks how layout files become objects: how components are added and get their parts, how styles
 * and text lookups apply, and what is reported when a file is wrong. Each test writes its files
 * into the temporary folder first, since layouts are read from there, then builds or requires them
 * and looks at the objects, the count of problems or the log. A wrong attribute or element is
 * logged and the rest still gets built; a missing part makes the build throw, and a file that
 * can't be parsed yields null.
 */
#include "engine/ui/layout/layouts.h"

#include "engine/base/value.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/interfacetest.h"
#include "support/logrecord.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A component with each sort of member a layout can fill: single parts, a list of them, an object
// and a plain value. A part is looked up by its member's name unless an attribute names another
// element or says "none".
class Panel : public Component {
 public:
  static constexpr const char* typeName = "TestPanel";
  static void Describe(Members<Panel>& m) {
    m.Base<Component>()("title", &Panel::title)("closeButton", &Panel::closeButton)("marks", &Panel::marks);
    // What is declared as not saved isn't asked for in a layout: "selected" stays empty in these
    // tests without being reported.
    m("rowTemplate", &Panel::rowTemplate)("limit", &Panel::limit).NotSaved("selected", &Panel::selected);
  }
  // Records whether the parts were already filled in when the component was told of its creation,
  // which is what components may rely on.
  void Created() override { wasWhole = title && closeButton; }

  Ref<Text> title;
  Ref<Box> closeButton;
  Ref<SceneObject> rowTemplate, selected;
  std::vector<Ref<Box>> marks;
  int limit = 0;
  bool wasWhole = false;
};
// Lets layouts name the type in their add attribute.
REGISTER_TYPE(Panel);

using LayoutsTest = InterfaceTest;

TEST_F(LayoutsTest, ComponentsFindTheirParts) {
  // Both this row and the panel that includes it hold a "title", so the test shows that each
  // TestPanel finds its own.
  Write("row",
        "<Row height='20' add='TestPanel' closeButton='none' rowTemplate='none'><Text name='title' text='row'/></Row>");
  Build(
      "<Rectangle name='panel' add='TestPanel' limit='7' closeButton='shut' marks='m1 m2'>"
      "  <Rectangle><Text name='title' text='panel'/></Rectangle>"
      "  <include layout='row' name='rowTemplate' template='true' closeButton='none'/>"
      "</Rectangle>"
      "<Box name='shut'/><Box name='m1'/><Box name='m2'/>");
  EXPECT_EQ(layouts->Problems(), 0);
  const Panel& panel = *canvas->Find("panel")->Get<Panel>();
  EXPECT_TRUE(panel.wasWhole);
  EXPECT_EQ(panel.title->GetText(), "panel");
  EXPECT_EQ(panel.closeButton->Object().name, "shut");
  EXPECT_EQ(panel.marks.size(), 2u);
  EXPECT_EQ(panel.limit, 7);
  // An element marked as a template is built but inactive, ready to be copied.
  EXPECT_FALSE(panel.rowTemplate->IsActive());
  EXPECT_EQ(panel.rowTemplate->Get<Panel>()->title->GetText(), "row");
  // Parts set to "none" are listed under the name of the element that holds the component. The
  // empty "marks" of the row isn't listed.
  EXPECT_THAT(Layouts::EmptyParts(*canvas),
              ElementsAre("rowTemplate: TestPanel.closeButton", "rowTemplate: TestPanel.rowTemplate"));

  SceneObject& copy = world.Copy(*panel.rowTemplate, &panel.Object());
  copy.SetActive(true);
  // References within what was copied lead to the copy's own children, not back to the template's.
  EXPECT_EQ(copy.Get<Panel>()->title.Get(), copy.GetInChildren<Text>());
  // Makes each layout available to the world as a template under its file's name, without an
  // instance in the canvas.
  layouts->DefineTemplates(world);
  EXPECT_EQ(world.Copy(*world.FindTemplate("row")).Get<Panel>()->title->GetText(), "row");
}

TEST_F(LayoutsTest, OneThatLacksPartsIsRefused) {
  const LogRecord log;
  // All missing parts are logged before the throw, so one run shows both. The empty "marks" and
  // the absent limit are no reason to refuse.
  EXPECT_THROW(Build("<Box add='TestPanel' title='gone' rowTemplate='none'/>"), std::runtime_error);
  EXPECT_THAT(log.lines, ElementsAre("test.xml:1: found no \"gone\" with a Text for title",
                                     "test.xml:1: found no \"closeButton\" with a Box for closeButton"));
}

TEST_F(LayoutsTest, StylesComeFirstAndBuildOnEachOther) {
  // Replaces the styles of the fixture, and has to come before Build, which reads them.
  Write("styles",
        "<styles><color name='sea' value='#0000FF'/><motion name='slide' seconds='0.5'/>"
        "<style name='card' add='Box' Box.color='sea 50%' Box.radius='4'/>"
        "<style name='round' style='card' Box.radius='9'/></styles>");
  // The border is written before the style that adds the Box it belongs to, so it works only if
  // styles are applied first. "round" takes the color from "card" and replaces its radius of 4
  // with 9.
  Build("<Row name='a' Box.border='2' style='round'/><Text name='b' color='#102030' size='20' style='card'/>");
  EXPECT_EQ(layouts->Problems(), 0);
  const Box& box = *canvas->Find("a")->Get<Box>();
  EXPECT_EQ(box.GetColor(), Color(0, 0, 1, 0.5f));
  EXPECT_EQ(box.Radius(), 9);
  EXPECT_EQ(box.BorderWidth(), 2);
  EXPECT_EQ(canvas->Find("b")->Get<Text>()->Style().size, 20);
  EXPECT_EQ(canvas->Find("b")->Get<Text>()->GetColor(), Color::Hex(0x102030));
  EXPECT_EQ(layouts->GetStyles().Seconds("slide"), 0.5f);
}

TEST_F(LayoutsTest, TextsAreLookedUpByTheirKeys) {
  std::string language = "en";
  // The function refers to a local variable and is kept in static state, so it has to be taken
  // away before the test ends.
  Text::SetLookup([&](std::string_view key) { return language + " " + std::string(key); });
  Build("<Text name='a' text='hello'/><Text name='b' text='hello'/>");
  Text &a = *canvas->Find("a")->Get<Text>(), &b = *canvas->Find("b")->Get<Text>();
  EXPECT_EQ(a.GetText(), "en hello");
  b.SetText("set");
  language = "de";
  Text::LookUpAgain();
  Text::SetLookup(nullptr);
  // Without a lookup the key itself is shown. A text set by code has no key and keeps its words.
  EXPECT_EQ(a.GetText(), "hello");
  EXPECT_EQ(b.GetText(), "set");
}

TEST_F(LayoutsTest, ProblemsNameTheirLine) {
  // The element stands on the second line of the file, hence the 2 in most messages. Color "sea"
  // is unknown here because the fixture defines just "red".
  const std::pair<const char*, const char*> cases[] = {
      {"<Nonsense/>", "test.xml:2: no component is named Nonsense"},
      {"<Box radus='1'/>", "test.xml:2: found radus, which no component of Box has"},
      {"<Box radius='wide'/>", "test.xml:2: \"wide\" doesn't fit radius"},
      {"<Box color='sea'/>", "test.xml:2: \"sea\" doesn't fit color"},
      {"<Box left='a%'/>", "test.xml:2: \"a%\" doesn't fit left"},
      {"<Box style='cosy'/>", "test.xml:2: no style is named \"cosy\""},
      {"<Row><Box left='3'/></Row>", "test.xml:2: a layout group decides where this element stands"},
      {"<Text weight='13'/>", "test.xml:2: \"13\" doesn't fit weight"},
      {"<Box>words</Box>", "test.xml:2: found text, expected an element"},
      {"<include layout='missing'/>", "missing.xml"},
      {"<include layout='../test'/>", "no layout can be named ../test"},
      {"<include layout='loop'/>", "loop.xml:1: elements are nested too deeply"},
  };
  // Includes itself. The limit on depth ends this and counts as one problem, not one for each
  // level.
  Write("loop", "<Row><include layout='loop'/></Row>");
  for (const auto& [element, problem] : cases) {
    // A new record for each case, so that no message of an earlier one can match.
    LogRecord log;
    Write("test", "<Canvas>\n" + std::string(element) + "\n</Canvas>");
    Layouts broken(folder.Path());
    SceneObject* built = broken.Build("test");
    EXPECT_TRUE(built) << element;
    EXPECT_EQ(broken.Problems(), 1) << element;
    EXPECT_THAT(log.lines, testing::Contains(HasSubstr(problem))) << element;
  }
  LogRecord log;
  Write("test", "<Canvas>\n<Box>\n</Canvas>");
  EXPECT_EQ(Layouts(folder.Path()).Build("test"), nullptr);
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("test.xml:3: ")));
}

TEST_F(LayoutsTest, AFileThatIsNeededIsNamedAtOnce) {
  // Returns the message of the failure, or an empty string if there was none.
  const auto complaint = [&](std::vector<const char*> names) -> std::string {
    try {
      Layouts(folder.Path()).Require(names);
    } catch (const std::runtime_error& failure) {
      return failure.what();
    }
    return "";
  };
  Write("test", "<Canvas><include layout='part'/></Canvas>");
  // Even with no names given, the files in the folder are checked for the includes they need.
  EXPECT_THAT(complaint({}), HasSubstr("part.xml"));
  Write("part", "<Box/>");
  EXPECT_EQ(complaint({"test"}), "");
  EXPECT_THAT(complaint({"other"}), HasSubstr("other.xml"));
  Write("part", "<Box>\n<");
  EXPECT_THAT(complaint({}), HasSubstr("part.xml:2"));
  // Mended before the styles are broken, so that only one file can be the cause.
  Write("part", "<Box/>");
  Write("styles", "<");
  EXPECT_THAT(complaint({}), HasSubstr("styles.xml"));
}

}  // namespace
}  // namespace engine
