/*
 * Walks through the dialogues of the game's calls to find lines after which nothing can follow,
 * and lines that tell the address before the caller is located. LinesThatLocate picks the lines
 * that tell it, EveryOrder does its whole walk in the constructor, and the test then reads the two
 * result sets, which must be empty.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <regex>
#include <set>

#include "calls/scenarioconversations.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/templates.h"
#include "core/text/languagetexts.h"
#include "support/callgame.h"

namespace corvantis {
namespace {

// A call in every order in which its questions can be asked. Of the scripts only that counts which brings lines in and
// holds them back, and which locates the caller.
class EveryOrder {
 public:
  EveryOrder(const IncidentDialogTemplate& dialog, std::set<std::string> linesWithAddress)
      : lines_(dialog.options), linesWithAddress_(std::move(linesWithAddress)) {
    Flags active(lines_.size(), true);
    // A bare isActive = False switches off the line itself. The pattern refuses a dot or word
    // character before it, since other.isActive concerns another line.
    for (size_t line = 0; line < lines_.size(); ++line)
      if (std::regex_search(lines_[line].properties.raw, std::regex("(^|[^.\\w])isActive = False")))
        active[line] = false;
    if (const auto first = IndexOf("1")) Say({*first, Flags(lines_.size()), active});
  }

  std::set<std::string> deadEnds, addressesUnheard;

 private:
  using Flags = std::vector<bool>;
  // Everything that decides how the talk can go on. The comparison lets a set recognise a
  // situation that was reached before.
  struct State {
    size_t line;
    Flags said, active;
    bool isLocated = false;
    auto operator<=>(const State&) const = default;
  };

  std::optional<size_t> IndexOf(const std::string& id) const {
    const auto found = std::ranges::find(lines_, id, &IncidentDialogOptionTemplate::id);
    return found == lines_.end() ? std::nullopt : std::optional<size_t>(found - lines_.begin());
  }

  void Say(State state) {
    // Stored as it was on arrival. As there are finitely many states, this also ends the walk
    // through loops.
    if (!seen_.insert(state).second) return;
    const IncidentDialogOptionTemplate& line = lines_[state.line];
    const std::string scripts = line.properties.raw + ";" + line.actionOnEnd.raw;
    // Done before the address is checked, so a line may tell the address and locate the caller
    // itself.
    state.isLocated |= scripts.find("setlocation") != scripts.npos;
    if (!state.isLocated && linesWithAddress_.contains(line.id)) addressesUnheard.insert(line.id);
    if (scripts.find("hangup") != scripts.npos) return;
    // Only the operator's lines are used up. If 1 offers just a, and a leads back to 1, then 1 is
    // reached again with a already said and is a dead end.
    state.said[state.line] = line.callOperator == "operator";
    static const std::regex SWITCH(R"((\w+)\.isActive = (True|False))"), MORE(R"(options \+= (\w+))");
    for (std::sregex_iterator found(scripts.begin(), scripts.end(), SWITCH), end; found != end; ++found)
      if (const auto other = IndexOf(found->str(1))) state.active[*other] = found->str(2) == "True";
    std::vector<std::string> next = {line.option1, line.option2, line.option3};
    for (std::sregex_iterator found(scripts.begin(), scripts.end(), MORE), end; found != end; ++found)
      next.push_back(found->str(1));
    // A return to an earlier question counts as a way on, even if no follower is open.
    bool goesOn = std::ranges::count(next, "back") > 0;
    for (const std::string& id : next)
      if (const auto follower = IndexOf(id); follower && state.active[*follower] && !state.said[*follower]) {
        goesOn = true;
        Say({*follower, state.said, state.active, state.isLocated});
      }
    if (!goesOn) deadEnds.insert(line.id);
  }

  // Only a reference, so the dialogue must outlive the walk.
  const std::vector<IncidentDialogOptionTemplate>& lines_;
  const std::set<std::string> linesWithAddress_;
  std::set<State> seen_;
};

// Where the talk alone may settle it, the player decides whether to send somebody to the address.
std::set<std::string> LinesThatLocate(const IncidentType& call) {
  for (const auto& scene : call.scenes)
    if (scene.properties.raw.find("SolveIfNotSpawned = True") != std::string::npos) return {};
  StringNiceDictionary texts;
  engine::Problems problems;
  // The texts are keyed by call and line, such as incident.c_a.dialog.1.
  ReadTexts(GetCallFolder(call.id) / "lang/en-US.txt", texts, problems);
  std::set<std::string> lines;
  for (const auto& line : call.dialog->options) {
    if (line.callOperator == "operator") continue;  // only asks whether it is right
    const auto text = texts.find("incident." + call.id + ".dialog." + line.id);
    if (text != texts.end() && text->second.find("[[ADDRESS]]") != std::string::npos) lines.insert(line.id);
  }
  return lines;
}

TEST(EveryOrder, LeadsToAnEndAndLocatesWhoTellsTheAddress) {
  CallGame game("neubrandenburg");
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto type = game.Game().conversations->TryToLoadConversation(id);
    // Stops here on failure, because the lines below use the dialogue.
    ASSERT_TRUE(type && type->dialog) << id;
    const EveryOrder walked(*type->dialog, LinesThatLocate(*type));
    EXPECT_THAT(walked.deadEnds, testing::IsEmpty()) << id;
    EXPECT_THAT(walked.addressesUnheard, testing::IsEmpty()) << id;
  }
}

}  // namespace
}  // namespace corvantis
