#include "devtools/autoplay/autoplayoptions.h"

#include <stdexcept>
#include <vector>

#include "engine/base/ignorecase.h"
#include "engine/text/number.h"

namespace corvantis {
namespace {

constexpr int MOST_DUTIES = 1000, MOST_SECONDS_PER_ORDER = 600;

int CountIn(const std::string& option, std::string_view text, int most) {
  const auto count = engine::ToNumber<int>(text);
  if (!count || *count < 1 || *count > most)
    throw std::invalid_argument(option + " wants a number from 1 to " + std::to_string(most));
  return *count;
}

Dificulty DifficultyNamed(std::string_view name) {
  for (const engine::Enumerator& difficulty : EnumeratorsOf(Dificulty{}))
    if (engine::EqualIgnoringCase(difficulty.name, name)) return static_cast<Dificulty>(difficulty.value);
  throw std::invalid_argument("--difficulty wants easy, normal, hard or expert");
}

// What stands before the options.
AutoplayOptions GameNamed(std::span<const char* const> arguments) {
  const std::string mode = arguments.empty() ? "" : arguments[0];
  if (mode.starts_with("sc_")) return {.scenario = mode, .duties = MOST_DUTIES};
  if (mode == "campaign" && arguments.size() > 1)
    return {.isCampaign = true, .city = arguments[1], .duties = MOST_DUTIES};
  if (mode == "free" && arguments.size() > 1) return {.city = arguments[1]};
  throw std::invalid_argument(AutoplayOptions::Help());
}

}  // namespace

AutoplayOptions AutoplayOptions::Parse(std::span<const char* const> arguments) {
  AutoplayOptions options = GameNamed(arguments);
  std::vector<const char*> ofTheGame = {"--headless", "--seed", "1"};
  for (size_t i = options.scenario.empty() ? 2 : 1; i < arguments.size(); ++i) {
    const std::string name = arguments[i];
    const auto value = [&] { return ++i < arguments.size() ? arguments[i] : ""; };
    if (name == "--idle" || name == "--dispatchers")
      options.style = name == "--idle" ? PlayStyle::IDLE : PlayStyle::DISPATCHERS;
    else if (name == "--miser")
      options.buys = false;
    else if (name == "--reload")
      options.reloads = true;
    else if (name == "--tell")
      options.tells = true;
    else if (name == "--duties")
      options.duties = CountIn(name, value(), MOST_DUTIES);
    else if (name == "--pace")
      options.secondsPerOrder = CountIn(name, value(), MOST_SECONDS_PER_ORDER);
    else if (name == "--speed")
      options.speed = static_cast<TimeSpeeds>(CountIn(name, value(), static_cast<int>(TimeSpeeds::FOUR)));
    else if (name == "--difficulty")
      options.difficulty = DifficultyNamed(value());
    else
      ofTheGame.push_back(arguments[i]);
  }
  options.application = engine::ApplicationOptions::Parse(ofTheGame);
  return options;
}

const char* AutoplayOptions::Help() {
  return "autoplay free|campaign CITY [OPTION ...] plays the game without a window.\n"
         "autoplay sc_NAME [OPTION ...] plays that scenario.\n"
         "  --seed NUMBER       1 unless given\n"
         "  --duties NUMBER     in free play 10 unless given; a game that is lost or won ends sooner\n"
         "  --difficulty NAME   easy, normal, hard or expert\n"
         "  --idle              only starts the duties, and gives up what is left when overtime drags on\n"
         "  --dispatchers       leaves the districts to dispatchers, and gives no orders before overtime drags on\n"
         "  --pace SECONDS      gives one order in so many game seconds; 30 is a player who never pauses\n"
         "  --miser             pays for nothing but the crews that are missing\n"
         "  --reload            loads its own save after each duty\n"
         "  --tell              writes down all that a player reads: mails, incidents, calls, the radio, reports\n"
         "  --speed NUMBER      of the game, 1 to 4\n"
         "  --step SECONDS      of a frame\n"
         "  --user-data FOLDER  for the saved games and the log\n";
}

}  // namespace corvantis
