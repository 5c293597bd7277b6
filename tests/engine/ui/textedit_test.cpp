/*
 * Tests the editing of a text with a caret and a selection, without any element on the screen.
 * Positions are byte offsets into UTF-8, but caret moves, deletions and limits go by whole
 * characters, which can take several bytes or code points. Most checks write caret and selection
 * into the text as marks, so one string shows the whole state.
 */
#include "engine/ui/controls/textedit.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using Unit = TextEdit::Unit;
using Way = TextEdit::Way;

// The text with the caret as "|" and the other end of the selection as "_".
std::string Shown(const TextEdit& edit) {
  std::string text = edit.Text();
  const size_t other = edit.Caret() == edit.SelectionStart() ? edit.SelectionEnd() : edit.SelectionStart();
  // The mark further back is inserted first, because inserting the nearer one would shift its
  // offset. Without a selection both ends are equal and only the caret is shown.
  if (other > edit.Caret()) text.insert(other, "_");
  text.insert(edit.Caret(), "|");
  if (other < edit.Caret()) text.insert(other, "_");
  return text;
}

TextEdit Make(std::string_view text, size_t caret) {
  TextEdit edit;
  edit.SetText(text);
  // False drops the selection instead of extending it to the new place.
  edit.MoveTo(caret, false);
  return edit;
}

TEST(TextEditTest, TheCaretStaysBetweenCharacters) {
  struct Case {
    const char* text;
    Way way;
    Unit unit;
    std::vector<const char*> steps;
  };
  // Setting a text leaves the caret at its end, where each case starts. Steps build on each other,
  // and the repeated "|Süd" shows that a move at the start stays there.
  const Case cases[] = {
      {"Süd", Way::BACK, Unit::CHARACTER, {"Sü|d", "S|üd", "|Süd", "|Süd"}},
      {"eu\u0308o", Way::BACK, Unit::CHARACTER, {"eu\u0308|o", "e|u\u0308o"}},  // u with a combining mark
      {"a👩‍🚒b", Way::BACK, Unit::CHARACTER, {"a👩‍🚒|b", "a|👩‍🚒b"}},
      {"Löschzug  Süd, 2", Way::BACK, Unit::WORD, {"Löschzug  Süd, |2", "Löschzug  Süd|, 2", "Löschzug  |Süd, 2"}},
      {"東京 1", Way::BACK, Unit::WORD, {"東京 |1", "|東京 1"}},
  };
  for (const Case& one : cases) {
    TextEdit edit;
    edit.SetText(one.text);
    for (const char* step : one.steps) {
      edit.Move(one.way, one.unit, false);
      EXPECT_EQ(Shown(edit), step);
    }
  }
  TextEdit edit = Make("Löschzug  Süd", 0);
  // Forwards a word move stops at the end of a word, skipping spaces before it; backwards it stops
  // at the start.
  edit.Move(Way::ON, Unit::WORD, false);
  EXPECT_EQ(Shown(edit), "Löschzug|  Süd");
  edit.Move(Way::ON, Unit::WORD, true);
  EXPECT_EQ(Shown(edit), "Löschzug_  Süd|");
  // The ö takes bytes 1 and 2, so offset 2 would split it and the caret goes to 1.
  edit.MoveTo(2, false);  // inside the ö
  EXPECT_EQ(Shown(edit), "L|öschzug  Süd");
}

TEST(TextEditTest, WritingTakesTheSelectionsPlace) {
  TextEdit edit = Make("Wache Süd", 0);
  // An offset at the very end still selects the word before it.
  edit.SelectWord(edit.Text().size());
  EXPECT_EQ(edit.Selected(), "Süd");
  edit.SelectWord(1);
  EXPECT_EQ(edit.Selected(), "Wache");
  EXPECT_TRUE(edit.Insert("Löschzug"));
  EXPECT_EQ(Shown(edit), "Löschzug| Süd");
  edit.Move(Way::ON, Unit::ALL, true);
  // With a selection, a plain move goes to its end in that direction and no further, so the caret
  // isn't inside "Löschzug".
  edit.Move(Way::BACK, Unit::CHARACTER, false);  // to the selection's start
  EXPECT_EQ(Shown(edit), "Löschzug| Süd");
  EXPECT_TRUE(edit.Erase(Way::BACK, Unit::WORD));
  EXPECT_EQ(Shown(edit), "| Süd");
  // Nothing is in front of the caret, and false says that the text didn't change.
  EXPECT_FALSE(edit.Erase(Way::BACK, Unit::CHARACTER));
  EXPECT_TRUE(edit.Erase(Way::ON, Unit::CHARACTER));
  edit.SelectAll();
  // A selection is erased as a whole, whatever the unit.
  EXPECT_TRUE(edit.Erase(Way::ON, Unit::CHARACTER));
  EXPECT_EQ(Shown(edit), "|");
}

TEST(TextEditTest, OnlyWhatIsAllowedIsTaken) {
  struct Case {
    TextKind kind;
    int limit;
    bool hasLines;
    const char *entered, *text;
  };
  // A line break becomes one space where lines aren't allowed, even as "\r\n". The limit counts
  // characters: "Größ" has four in six bytes. Numbers keep a minus only in front and one decimal
  // point, a comma being taken as one, so "1,5.2x" becomes "1.52".
  const Case cases[] = {
      {TextKind::ANY, 0, false, "two\r\nlines\t", "two lines"},
      {TextKind::ANY, 0, true, "two\r\nlines", "two\nlines"},
      {TextKind::ANY, 4, false, "Größe", "Größ"},
      {TextKind::ANY, 0, false, "bro\xC3ken", "bro\uFFFDken"},
      {TextKind::WHOLE_NUMBER, 0, false, "-1 2.3-4", "-1234"},
      {TextKind::NUMBER, 0, false, "1,5.2x", "1.52"},
      {TextKind::PASSWORD, 0, false, "päss wört", "päss wört"},
  };
  for (const Case& one : cases) {
    TextEdit edit;
    // The rules are set before inserting, since Insert is what applies them.
    edit.kind = one.kind, edit.limit = one.limit, edit.hasLines = one.hasLines;
    edit.Insert(one.entered);
    EXPECT_EQ(edit.Text(), one.text);
  }
  TextEdit number = Make("12", 2);
  number.kind = TextKind::WHOLE_NUMBER;
  number.SelectAll();
  // If nothing of the entered text is allowed, the selection isn't replaced either.
  EXPECT_FALSE(number.Insert("x"));
  EXPECT_EQ(number.Text(), "12");
}

}  // namespace
}  // namespace engine
