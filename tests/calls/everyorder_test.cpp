#include <gmock/gmock.h>

#include <algorithm>
#include <regex>
#include <set>

#include "calls/scenarioconversations.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/templates.h"
#include "support/callgame.h"

namespace corvantis {
namespace {

// A call in every order in which its questions can be asked. Of the scripts only that counts which brings lines in and
// holds them back.
class EveryOrder {
 public:
  explicit EveryOrder(const IncidentDialogTemplate& dialog) : lines_(dialog.options) {
    Flags active(lines_.size(), true);
    for (size_t line = 0; line < lines_.size(); ++line)
      if (std::regex_search(lines_[line].properties.raw, std::regex("(^|[^.\\w])isActive = False")))
        active[line] = false;
    if (const auto first = IndexOf("1")) Say({*first, Flags(lines_.size()), active});
  }

  std::set<std::string> deadEnds;

 private:
  using Flags = std::vector<bool>;
  struct State {
    size_t line;
    Flags said, active;
    auto operator<=>(const State&) const = default;
  };

  std::optional<size_t> IndexOf(const std::string& id) const {
    const auto found = std::ranges::find(lines_, id, &IncidentDialogOptionTemplate::id);
    return found == lines_.end() ? std::nullopt : std::optional<size_t>(found - lines_.begin());
  }

  void Say(State state) {
    if (!seen_.insert(state).second) return;
    const IncidentDialogOptionTemplate& line = lines_[state.line];
    const std::string scripts = line.properties.raw + ";" + line.actionOnEnd.raw;
    if (scripts.find("hangup") != scripts.npos) return;
    state.said[state.line] = line.callOperator == "operator";
    static const std::regex SWITCH(R"((\w+)\.isActive = (True|False))"), MORE(R"(options \+= (\w+))");
    for (std::sregex_iterator found(scripts.begin(), scripts.end(), SWITCH), end; found != end; ++found)
      if (const auto other = IndexOf(found->str(1))) state.active[*other] = found->str(2) == "True";
    std::vector<std::string> next = {line.option1, line.option2, line.option3};
    for (std::sregex_iterator found(scripts.begin(), scripts.end(), MORE), end; found != end; ++found)
      next.push_back(found->str(1));
    bool goesOn = std::ranges::count(next, "back") > 0;
    for (const std::string& id : next)
      if (const auto follower = IndexOf(id); follower && state.active[*follower] && !state.said[*follower]) {
        goesOn = true;
        Say({*follower, state.said, state.active});
      }
    if (!goesOn) deadEnds.insert(line.id);
  }

  const std::vector<IncidentDialogOptionTemplate>& lines_;
  std::set<State> seen_;
};

TEST(EveryOrder, NoOrderOfQuestionsLeadsNowhere) {
  CallGame game("neubrandenburg");
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto type = game.Game().conversations->TryToLoadConversation(id);
    ASSERT_TRUE(type && type->dialog) << id;
    EXPECT_THAT(EveryOrder(*type->dialog).deadEnds, testing::IsEmpty()) << id;
  }
}

}  // namespace
}  // namespace corvantis
