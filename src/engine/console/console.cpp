/*
 * Keeps a table of commands and runs, echoes and completes typed lines against it. CommandLine
 * splits a line into words and remembers where each began, which Echo and Completed need to cut
 * the original text. Run passes the words on as text values, and the command's function converts
 * them to its parameter types. Consoles nest: the newest is current until it is destroyed, and
 * then the one before it returns.
 */
#include "engine/console/console.h"

#include <algorithm>
#include <cmath>

#include "engine/base/ignorecase.h"
#include "engine/base/log.h"

namespace engine {
namespace {

Console* current = nullptr;

// Words between blanks; quotes hold blanks together, a backslash takes the next character as it is.
struct CommandLine {
  explicit CommandLine(std::string_view line) {
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
      const char c = line[i];
      if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
        endsInWord = false;
        continue;
      }
      // Only the first character after a blank opens a word, so quotes in the middle of one don't
      // split it.
      if (!std::exchange(endsInWord, true)) words.emplace_back(), starts.push_back(i);
      if (c == '"')
        quoted = !quoted;
      else
        words.back() += c == '\\' && i + 1 < line.size() ? line[++i] : c;
    }
  }

  Console::Texts words;
  std::vector<size_t> starts;  // of the words in the line
  bool endsInWord = false;
};

bool IsSameLetter(char a, char b) { return LowerCase(a) == LowerCase(b); }

bool BeginsWith(std::string_view text, std::string_view start) {
  return EqualIgnoringCase(text.substr(0, start.size()), start);
}

// Never ends inside a letter of several bytes.
std::string CommonStart(const Console::Texts& texts) {
  // There must be at least one text; Completed returns before this when it has no candidates.
  const std::string& first = texts.front();
  auto end = first.end();
  // The shortest match with any text wins: help and hello leave hel. Letter case is that of the
  // first text.
  for (const std::string& text : texts) end = std::min(end, std::ranges::mismatch(first, text, IsSameLetter).in1);
  while (end != first.begin() && end != first.end() && (*end & 0xC0) == 0x80) --end;
  return {first.begin(), end};
}

// Suggestions for one argument: a companion goes before what the type itself offers. There are
// none past the last parameter, or for a type without enumerators such as a number.
Console::Texts ValuesOf(const Console::Command& command, size_t argument) {
  if (argument >= command.parameters.size()) return {};
  if (const auto& companion = command.parameters[argument].companion) return companion();
  const Type& type = command.function.parameters[argument]();
  if (type.kind == Kind::BOOL) return {"true", "false"};
  Console::Texts names;
  for (const Enumerator& enumerator : type.enumerators) names.emplace_back(enumerator.name);
  return names;
}

// No command has a use for more, and what they call may take its numbers for finite.
void CheckDecimals(const Console::Command& command, const std::vector<Value>& arguments) {
  // Run has compared the counts before, so each argument has its parameter. The comparison is
  // negated so that NaN, which fails every comparison, is turned away too.
  for (size_t i = 0; i < arguments.size(); ++i)
    if (command.function.parameters[i]().kind == Kind::FLOAT && !(std::abs(arguments[i].To<double>()) <= 1e6))
      throw std::invalid_argument("a number must be within a million of 0");
}

void ListCommands(std::string word) {
  for (const auto& [name, command] : Console::Current().Commands())
    if (const std::string line = command.Usage() + "  " + command.description;
        word.empty() || !std::ranges::search(line, word, IsSameLetter).empty())
      Log(line);
}

}  // namespace

// A parameter called amount that takes a whole number reads <amount: whole number>; without a name
// it reads <whole number>.
std::string Console::Command::Usage() const {
  std::string usage = name;
  for (size_t i = 0; i < parameters.size(); ++i) {
    const std::string label = parameters[i].name.empty() ? "" : parameters[i].name + ": ";
    usage += " <" + label + NameOfType(function.parameters[i]()) + ">";
  }
  return usage;
}

Console::Console() : previous_(current) {
  current = this;
  Add("help", "Lists the commands.", [] { ListCommands(""); });
  Add("find", "Lists the commands that have to do with a word.", ListCommands);
}

Console::~Console() {
  // One that is destroyed while a newer console is current leaves that one in place.
  if (current == this) current = previous_;
}

// A console must exist, as the pointer is null before the first is made.
Console& Console::Current() { return *current; }

void Console::Add(Command command) {
  // Copied first, because the same call below moves the command that holds it. A command already
  // under that name is replaced, along with its companions.
  const std::string name = command.name;
  commands_.insert_or_assign(name, std::move(command));
}

// The command must have been added before and have such an argument, counted from 0; otherwise
// at() throws.
void Console::SetCompanion(const std::string& command, size_t argument, Companion companion) {
  commands_.at(command).parameters.at(argument).companion = std::move(companion);
}

const Console::Command* Console::Find(std::string_view line) const {
  const Texts words = CommandLine(line).words;
  const auto found = words.empty() ? commands_.end() : commands_.find(words[0]);
  return found == commands_.end() ? nullptr : &found->second;
}

// Blank lines and those starting with # count as success. Whatever standard exception a command
// throws, also for a word that doesn't convert, is logged under its name and gives false.
bool Console::Run(std::string_view line) {
  const Texts words = CommandLine(line).words;
  if (words.empty() || words[0].starts_with('#')) return true;
  const auto found = commands_.find(words[0]);
  if (found == commands_.end()) {
    LogError("There is no command \"" + words[0] + "\"; \"help\" lists them.");
    return false;
  }
  const Command command = found->second;  // it may remove itself
  try {
    // The first word is the command itself, so it doesn't count as an argument.
    if (words.size() - 1 != command.parameters.size()) throw std::invalid_argument("usage: " + command.Usage());
    const std::vector<Value> arguments(words.begin() + 1, words.end());
    CheckDecimals(command, arguments);
    const Value result = command.function.call(nullptr, arguments);
    if (command.function.result) Log(result.ToText());
    return true;
  } catch (const std::exception& failure) {
    LogError(command.name + ": " + failure.what());
    return false;
  }
}

// An unknown command may be a confidential one, misspelt.
std::string Console::Echo(std::string_view line) const {
  const Command* command = Find(line);
  const std::vector<size_t> starts = CommandLine(line).starts;
  // Cuts before the first confidential argument and drops all that follows: if only the second is
  // confidential, login ann 1234 becomes login ann …. With an unknown command everything after its
  // name goes.
  for (size_t i = 1; i < starts.size(); ++i)
    if (!command || (i <= command->parameters.size() && command->parameters[i - 1].confidential))
      return std::string(line.substr(0, starts[i])) + "…";
  return std::string(line);
}

Console::Texts Console::Candidates(std::string_view line) const {
  CommandLine typed(line);
  // After a blank a new word is about to begin; the empty one stands for it and matches every
  // candidate.
  if (!typed.endsInWord) typed.words.emplace_back();
  Texts candidates;
  // A lone word is still the command's name. With two words the second is argument 0, hence the 2
  // taken off below.
  if (typed.words.size() == 1)
    for (const auto& [name, command] : commands_) candidates.push_back(name);
  else if (const Command* command = Find(line))
    candidates = ValuesOf(*command, typed.words.size() - 2);
  std::erase_if(candidates, [&](const std::string& text) { return !BeginsWith(text, typed.words.back()); });
  return candidates;
}

std::string Console::Completed(std::string_view line) const {
  const Texts candidates = Candidates(line);
  if (candidates.empty()) return std::string(line);
  const CommandLine typed(line);
  // The word being typed is cut off whole, with its opening quote, since the candidate replaces it
  // and brings its own spelling and quotes.
  const std::string before(typed.endsInWord ? line.substr(0, typed.starts.back()) : line);
  const bool hasBlanks = std::ranges::any_of(candidates, [](const auto& text) { return text.find(' ') != text.npos; });
  const std::string quote = hasBlanks ? "\"" : "";
  // A single candidate is finished with its closing quote and a blank: go new becomes go "New
  // York" and a blank. Several leave the word open for more typing, so red and reset turn paint r
  // into paint re.
  return before + quote + CommonStart(candidates) + (candidates.size() == 1 ? quote + " " : "");
}

}  // namespace engine
