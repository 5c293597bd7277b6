/*
 * Script texts run here against two native objects, and the tests compare the value returned, the
 * failure text and what became of the objects. The scripts reach them through the tables built in
 * Describe, so a member left out there does not exist for a script. Texts go either through
 * RunScript, which may refuse them before the first statement, or straight from the parser to
 * Eval, where a problem shows up only when its statement is reached. Failures arrive in two forms,
 * a thrown ScriptError or a returned value for which IsError holds, and the tests tell them apart.
 */
#include "script/script.h"

#include <gmock/gmock.h>

#include <map>

#include "config/enums/dificulty.h"
#include "config/incidentsconfig.h"
#include "script/parser.h"
#include "script/scripterror.h"
#include "script/scriptmeter.h"
#include "script/scriptvalues.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"
#include "support/scriptedchance.h"

namespace corvantis {
namespace {

using engine::Value;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// Puts the type in front of the text, so a whole number 3 and a number 3.f do not count as equal.
std::string Shown(const Value& value) { return ScriptTypeName(value.GetType()) + ": " + value.ToText(); }

struct Caller {
  static constexpr const char* typeName = "Caller";
  static void Describe(engine::Members<Caller>& m) { m("name", &Caller::name)("count", &Caller::count); }

  std::string name = "Ann";
  int count = 70;
};

// Holds one member for each kind of value a script can meet. GoogleTest builds a new fixture for
// each test, so changes last from script to script within a test but not beyond it.
struct Scene {
  static constexpr const char* typeName = "TestScene";
  static void Describe(engine::Members<Scene>& m) {
    using C = Scene;
    m("count", &C::count)("wide", &C::wide)("size", &C::size)("exact", &C::exact)("flag", &C::flag)("tags", &C::tags);
    m("level", &C::level)("nobody", &C::nobody)("notes", &C::notes);
    // A Secret member is reported like one that does not exist: $password fails with "No element
    // password at <root>".
    m("password", &C::password).Secret()("callers", &C::callers)("guest", &C::guest);
    m.Property("caller", &C::caller);
    // Gives the same scene back through a const pointer, so a script that goes through Fixed must
    // not change anything behind it.
    m.Property("Fixed", [](const C* scene) -> const C* { return scene; });
    // Returns a Caller by value. Nobody else owns it, so $Stranger.name must not outlive the
    // temporary it was read from; 40 characters are also too many for the usual in-place string
    // buffer.
    m.Property("Stranger", [](Scene*) { return Caller{std::string(40, 'x')}; });
    m.Function("Note", &C::Note, engine::CALLABLE).Function("NameOf", &C::NameOf, engine::CALLABLE);
    // Unmarked is registered without CALLABLE, which is what the test of the verification settings
    // depends on.
    m.Function("Unmarked", &C::Unmarked).Function("Void", &C::Void, engine::CALLABLE);
  }

  // Leaves its argument in tags, which makes the list a record of which calls ran and in what
  // order.
  bool Note(const std::string& text) { return tags.push_back(text), true; }
  std::string NameOf(Caller* someone) const { return someone->name; }
  bool Unmarked() { return ++count; }
  void Void() {}

  int count = 3;
  // Five billion does not fit in 32 bits, so a conversion through int would show.
  int64_t wide = 5'000'000'000;
  float size = 1.5f;
  double exact = 1.5;
  bool flag = false;
  std::vector<std::string> tags = {"old"};
  Dificulty level = Dificulty::EASY;
  // Must stay above callers and guest: default initializers run in order of declaration, and both
  // copy this pointer. nobody stays null.
  std::shared_ptr<Caller> caller = std::make_shared<Caller>(), nobody;
  std::map<std::string, Value> notes;
  std::string password = "secret";
  std::vector<std::shared_ptr<Caller>> callers = {caller};
  std::weak_ptr<Caller> guest = caller;
};

class ScriptTest : public testing::Test {
 protected:
  Value Run(std::string_view text) { return RunScript(scope, text); }
  // Skips the checks RunScript makes beforehand, so tests can see what evaluation itself refuses.
  Value Unverified(std::string_view text) { return ParseScript(text)->Eval(scope); }
  // The handler belongs to the whole function body. If nothing is thrown, the text of the returned
  // value is handed back, so a message can be matched there too; other exception types pass
  // through.
  std::string FailureOf(std::string_view text) try {
    return "no failure, but " + Run(text).ToText();
  } catch (const ScriptError& error) {
    return error.what();
  }

  Scene scene;
  Caller second{"Bob"};
  // Order matters: names are looked up in scene first and in second only if scene lacks them. Both
  // objects are declared above because their addresses are taken here.
  const Scope scope = {Value::Of(&scene), Value::Of(&second)};
};

TEST_F(ScriptTest, ExpressionsGiveTheirValues) {
  // Subtraction groups to the right, so 5 - 3 - 1 is 5 - 2 = 3, and braces are needed to get 1.
  // Without spaces a-1 is a plain word. The value of a script is that of its last non-empty
  // statement. $count finds 3 in scene, not the 70 in second, while $name falls through to Bob.
  const struct {
    const char* script;
    Value value;
  } cases[] = {
      {"", {}},
      {"{}", {}},
      {"a;;b;", "b"},
      {"5 - 3 - 1", 3.f},
      {"{5 - 3} - 1", 1.f},
      {"-1.25 + 2", 0.75f},
      {"a-1", "a-1"},
      {"police&medical", "police&medical"},
      {"rain{-0.5}", "rain{-0.5}"},
      {"a.'b c'.d", "a.b c.d"},
      {"{{$caller.name}}", "Ann"},
      {"$count", 3},  // the first object that has it
      {"$name", "Bob"},
      {"$nobody", {}},
      {"$Stranger.name", std::string(40, 'x')},
      {"$count + $count", 6},
      {"$count < $wide", true},
      {"$size >= $exact", true},
      {"$size > $exact", false},
      {"'a' == a", true},
      {"If(1 <= 2, yes, no)", "yes"},
      {"If\uff08 2 == 1, Note(x), Note(y)\uff09; NameOf($caller)", "Ann"},
      {"size -= 1", 1.f},
  };
  for (const auto& [script, value] : cases) EXPECT_EQ(Shown(Run(script)), Shown(value)) << script;
  // Only the chosen branch of If may run: 2 == 1 is false, so y is noted and x is not.
  EXPECT_THAT(scene.tags, ElementsAre("old", "y"));
  // The case with -= returned its right side, 1, and left the member at 1.5.
  EXPECT_EQ(scene.size, 1.5f);
}

TEST_F(ScriptTest, WhatCannotRunIsRefusedBeforeAnythingChanges) {
  // Literals are numbers while count is a whole number, and operators do not mix the two, hence
  // the refusal of $count + 1. Positions count characters, not bytes: in the case with two umlauts
  // and accents, quote, letter, quote, semicolon, line break and two blanks take 0 to 7, so the
  // bad symbol is at 8. Lines count from 1, columns from 0.
  const std::pair<const char*, const char*> cases[] = {
      {"3-1", "Unexpected token (nr) [v = '-1'], expected of type (end)"},
      {"$x = 1", "Unexpected token (op) [v = '='], expected of type (end)"},
      {"(1)", "Unexpected token [type: (sep)] value = ("},
      {"[5]", "Unexpected token [type: (sep)] value = ]"},
      {"[1, 2; 3]", "Unexpected token ;, expected ]"},
      {"[1, 2", "Unexpected token , expected ]"},
      {"$a.5", "Unexpected token 5"},
      {"$", "Unexpected EOF"},
      {"'é';\r\n  ä", "Unrecognized symbol 'ä' at index 8 (line 2, column 2)."},
      {"'open", "Unrecognized symbol ''' at index 0 (line 1, column 0)."},
      {"count = 9; $missing", "No element missing at <root>"},
      {"nobody.name = x", "No element name at nobody"},
      {"$password", "No element password at <root>"},
      {"$count + 1", "Type mismatch for arithmetical operator -- whole number and number"},
      {"1 + a", "Unsupported operand 2 type -- text"},
      {"$count > 1", "Type mismatch for logical operator > [whole number -- number]"},
      {"a < b", "Wrong comparison '<' for two strings"},
      {"Nothing()", "No method with name [Nothing] in library"},
      {"Void()", "No method [Void] does not return any value"},
      {"Note()", "Method Note has 1 params, but there are given 0"},
      {"NameOf($nobody)", "Parameter at 0 type mismatch for NameOf [Caller -- none]"},
      {"[1:a|1:2]", "Range has non-homogenous types [text, number]"},
      {"[$count:a]", "Range has not float types as probabilities [whole number]"},
      {"[2, $count]", "Invalid type [whole number] at range end"},
      {"If(1, a, b)", "Conditional does not evaluate to bool"},
      {"If($flag, a, 2)", "Types of sub expressions does not match"},
      {"Note(If($flag))", "Conditional has wrong number of params"},
      {"L(a, 1)", "Only string lists are supported"},
      {"Delay()", "'Delay' extension has wrong number of params (given:0, needed:1-2)"},
      {"Delay(Note(a))", "Expr context not serializable"},
      {"count = 99999999999", "too large for a whole number"},
      {"flag = maybe", "'maybe' is no truth value"},
      {"level = BRUTAL", "'BRUTAL' is none of EASY|NORMAL|HARD|EXPERT"},
  };
  for (const auto& [script, message] : cases) EXPECT_THAT(FailureOf(script), HasSubstr(message)) << script;
  // One of the scripts assigns 9 before its faulty second statement; 3 shows that the assignment
  // never ran.
  EXPECT_EQ(scene.count, 3);
  // Ten thousand open braces must end in an error about nesting instead of using up the stack.
  EXPECT_THAT(FailureOf(std::string(10'000, '{')), HasSubstr("nested"));
}

TEST_F(ScriptTest, AssignmentsConvert) {
  // An int drops the fraction at each step: 2.9 becomes 2, then 2 + 2.5 = 4.5 becomes 4.
  EXPECT_EQ(Shown(Run("count = 2.9; count += 2.5")), Shown(4));
  Run("wide += 1.5; exact += 1; flag = TRUE; level = HARD; caller.name = Eve; name = Joe; tags += new");
  // Cutting off 5'000'000'001.5 would end in 1, so a 64-bit member does not convert the way an int
  // does.
  EXPECT_EQ(scene.wide, 5'000'000'002);
  EXPECT_EQ(scene.exact, 2.5);
  EXPECT_TRUE(scene.flag);
  EXPECT_EQ(scene.level, Dificulty::HARD);
  EXPECT_EQ(scene.caller->name, "Eve");
  // scene has no member called name, so the assignment went to the second object.
  EXPECT_EQ(second.name, "Joe");
  EXPECT_THAT(scene.tags, ElementsAre("old", "new"));
  Run("tags = only");
  EXPECT_THAT(scene.tags, ElementsAre("only"));
  Run("tags = L(a, b); nobody = $caller");
  EXPECT_THAT(scene.tags, ElementsAre("a", "b"));
  EXPECT_EQ(scene.nobody, scene.caller);
  // The key door exists only after the first statement has run, so this goes straight to
  // evaluation.
  EXPECT_EQ(Shown(Unverified("notes.door = open; $notes.door")), Shown("open"));
}

TEST_F(ScriptTest, WhatScriptsDoTogetherHasAnEnd) {
  // Each use of $name handles a fifth of the allowance, so a few copies exhaust it.
  second.name = std::string(ScriptMeter::ALLOWANCE / 5, 'x');
  const auto often = [](const std::string& script) {
    std::string all = script;
    // Makes 2501 short calls in all, which shows that the number of steps counts and not only the
    // length of texts.
    for (int times = 0; times < 2500; ++times) all += ";" + script;
    return all;
  };
  for (const std::string& script : {std::string("caller.name = $name; caller.name = $name; tags = L($name, $name)"),
                                    std::string("tags += $name; $tags; $tags; $tags; $tags"), often("Note(a)")})
    EXPECT_THAT(FailureOf(script), HasSubstr("do too much")) << script.substr(0, 100);
  size_t left = ScriptMeter::ALLOWANCE;
  // Run is not handed the meter, yet both runs below draw on the same left. Without it the first
  // run would not shorten what the second may do.
  const ScriptMeter meter(&left);
  EXPECT_NO_THROW(Run("Note($name)"));
  EXPECT_THAT(FailureOf("Note($name); Note($name)"), HasSubstr("do too much"));
  // left is unsigned, so a charge beyond the rest has to stop at 0 and not wrap around.
  EXPECT_EQ(left, 0u);
}

TEST_F(ScriptTest, AConstantThatAFunctionGetsCanBeReadWithoutRunning) {
  const auto given = [](const char* script) { return ParseScript(script)->ConstantFor("Pay").ToText(); };
  // The word Pay as an argument is not a call, and of two calls the first one counts.
  EXPECT_EQ(given("Note(Pay); Pay( 30 ); Pay(4)"), "30");
  // No scope is given, so anything that depends on a member, a draw or a branch yields the empty
  // value.
  for (const char* unsure : {"", "Pay", "Pay()", "Pay($count)", "Pay([1, 2])", "If($flag, Pay(1), Pay(2))"})
    EXPECT_EQ(given(unsure), Value().ToText()) << unsure;
}

TEST_F(ScriptTest, WhoHasTheMemberMustTakeTheValue) {
  std::map<std::string, Value> anything;
  // The map would take any key, so a lookup that moved on after a failed conversion would store
  // size there.
  const Scope wide = {Value::Of(&scene), Value::Of(&anything)};
  EXPECT_TRUE(IsError(RunScript(wide, "size = lots")));
  EXPECT_TRUE(anything.empty());
}

TEST_F(ScriptTest, WhatTheGameWalksThroughOrHoldsConstStaysAsItIs) {
  // Evaluation itself has to refuse these. callers can be neither extended nor replaced, Fixed is
  // const all the way down, and what guest points to may be read but not changed or kept.
  for (const char* script : {"callers += $caller", "callers = $caller", "callers = $callers", "Fixed.count = 9",
                             "Fixed.tags += x", "Fixed.tags = x", "Fixed.caller.name = Eve", "nobody = $Fixed.caller",
                             "notes.kept = $Fixed", "guest.name = Eve", "guest.count += 1", "nobody = $guest"})
    EXPECT_TRUE(IsError(Unverified(script))) << script;
  EXPECT_ANY_THROW(Run("NameOf($Fixed.caller)"));
  EXPECT_EQ(Run("$guest.name"), Value("Ann"));
  EXPECT_THAT(scene.callers, ElementsAre(scene.caller));
  EXPECT_TRUE(scene.notes.empty());
}

TEST_F(ScriptTest, AScriptThatReplacesItselfIsLoggedAsItWas) {
  const LogRecord log;
  // The first statement overwrites the string that holds the script and the second the id passed
  // along with it; the third fails because its number does not fit an int. The log must still show
  // both as they were.
  second.name = "name = '" + std::string(100, 'x') + "'; caller.name = y; count = 99999999999";
  const std::string text = second.name;
  ExecScript(scope, second.name, "test", scene.caller->name);
  EXPECT_THAT(log.lines.back(), AllOf(HasSubstr("of id: Ann"), HasSubstr(text)));
}

TEST_F(ScriptTest, AStatementThatFailsEndsTheScript) {
  EXPECT_TRUE(IsError(Run("Note(a); size = big; Note(b)")));
  // Arguments are evaluated before the method is looked up, so c is noted although Nothing does
  // not exist.
  EXPECT_TRUE(IsError(Unverified("Nothing(Note(c))")));
  EXPECT_TRUE(IsError(Unverified("a < b")));
  EXPECT_THAT(scene.tags, ElementsAre("old", "a", "c"));
}

TEST_F(ScriptTest, ChanceDecidesChoicesRangesAndFlags) {
  // Draws are used in this order. Weights 1 and 3 put the border at 1 / 4 = 0.25, so 0.24 picks x
  // and 0.26 picks y; 0.5 lands in the middle of 2 and 4.
  ScriptedChance chance({0.24, 0.26, 0.5, 0.5, 0.2, 0.3});
  EXPECT_EQ(Shown(Run("[1:x|3:y]")), Shown("x"));
  EXPECT_EQ(Shown(Run("[1:x|3:y]")), Shown("y"));
  EXPECT_TRUE(Run("[0:x|0:y]").IsNone());
  EXPECT_NEAR(Run("[2, 4]").To<float>(), 3, 1e-4);
  // A number assigned to a flag is its chance of becoming true: 0.2 is below 0.25, 0.3 is not. For
  // 2 and -1 the outcome is certain.
  for (const auto& [script, flag] :
       {std::pair("flag = 0.25", true), {"flag = 0.25", false}, {"flag = 2", true}, {"flag = -1", false}}) {
    Run(script);
    EXPECT_EQ(scene.flag, flag) << script;
  }
  EXPECT_EQ(chance.Left(), 0u);
}

TEST_F(ScriptTest, TheSettingsSayWhatBecomesOfUnmarkedFunctions) {
  const KeepSettings settings;
  LogRecord log;
  Run("Unmarked()");
  EXPECT_THAT(log.lines, ElementsAre("Method Unmarked has no 'ScriptCallable' attribute"));
  Config::instance().devConfig.scriptingConfig->funcCallVerification = FuncCallVerificationLevel::THROW;
  EXPECT_THROW(Run("Unmarked()"), ScriptError);
  EXPECT_TRUE(IsError(Unverified("Unmarked()")));
  // Only the first call got through, 3 to 4; the two under THROW never reached the function.
  EXPECT_EQ(scene.count, 4);
}

TEST_F(ScriptTest, ABrokenScriptIsReportedWhenLoadedAndWhenRun) {
  LogRecord log;
  const ExprParsedOrRaw half = ExprParsedOrRaw::Make("fire", "Note(a");
  EXPECT_THAT(log.lines.back(), HasSubstr("Exception for fire while parsing expression Note(a"));
  // Make only logs the parse error and keeps the raw text, so the failure comes back when the
  // script is run.
  EXPECT_THROW(half.Run(scope), ScriptError);
  // Appending works on the raw text and parses it again, so a broken half can become a whole
  // script.
  const ExprParsedOrRaw whole = half + ")";
  EXPECT_EQ(whole.ToString(), "EXPR[fire][Note(a)][parsed]");
  EXPECT_EQ(Shown(whole.Run(scope)), Shown(true));
}

}  // namespace
}  // namespace corvantis
