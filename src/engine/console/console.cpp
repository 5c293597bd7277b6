#include "engine/console/console.h"

#include <algorithm>

#include "engine/base/log.h"

namespace engine {
namespace {

Console* current = nullptr;

// Words between blanks; quotes hold blanks together, a backslash takes the next character as it is.
std::vector<std::string> Words(std::string_view line) {
  std::vector<std::string> words;
  bool inWord = false, quoted = false;
  for (size_t i = 0; i < line.size(); ++i) {
    const char c = line[i];
    if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
      inWord = false;
      continue;
    }
    if (!std::exchange(inWord, true)) words.emplace_back();
    if (c == '"')
      quoted = !quoted;
    else if (c == '\\' && i + 1 < line.size())
      words.back() += line[++i];
    else
      words.back() += c;
  }
  return words;
}

std::string Usage(const Console::Command& command) {
  std::string usage = command.name;
  for (const auto& parameter : command.function->parameters) usage += " <" + NameOfType(parameter()) + ">";
  return usage;
}

}  // namespace

Console::Console() : previous_(current) {
  current = this;
  Add("help", "Lists the commands.", [] {
    for (const Command& command : Current().Commands())
      Log(Usage(command) + (command.description.empty() ? "" : "  " + command.description));
  });
}

Console::~Console() {
  if (current == this) current = previous_;
}

Console& Console::Current() { return *current; }

void Console::Add(Command command, std::shared_ptr<bool> alive) {
  Unregister(command.name);
  entries_.push_back({std::move(command), std::move(alive), {}});
}

std::vector<std::string> Console::Register(const Type& type, void* object, const std::shared_ptr<bool>& alive,
                                           uint32_t marks) {
  std::vector<std::string> names;
  for (const Function& function : type.functions) {
    if ((function.marks & marks) != marks) continue;
    Add({std::string(function.name), std::string(function.description), &function, object, nullptr}, alive);
    names.emplace_back(function.name);
  }
  return names;
}

bool Console::RegisterOne(const Type& type, void* object, const std::shared_ptr<bool>& alive, std::string_view name) {
  const Function* function = type.FindFunction(name);
  if (function) Add({std::string(name), std::string(function->description), function, object, nullptr}, alive);
  return function;
}

void Console::Unregister(std::string_view name) {
  std::erase_if(entries_, [&](const Entry& entry) { return entry.command.name == name; });
}

void Console::UnregisterAll(const void* object) {
  std::erase_if(entries_, [&](const Entry& entry) { return entry.command.object == object && object; });
}

const Console::Entry* Console::FindEntry(std::string_view name) const {
  for (const Entry& entry : entries_)
    if (entry.command.name == name && (!entry.alive || *entry.alive)) return &entry;
  return nullptr;
}

const Console::Command* Console::Find(std::string_view name) const {
  const Entry* entry = FindEntry(name);
  return entry ? &entry->command : nullptr;
}

std::vector<Console::Command> Console::Commands() const {
  std::vector<Command> commands;
  for (const Entry& entry : entries_)
    if (!entry.alive || *entry.alive) commands.push_back(entry.command);
  std::sort(commands.begin(), commands.end(), [](const Command& a, const Command& b) { return a.name < b.name; });
  return commands;
}

bool Console::Run(std::string_view line) {
  const auto words = Words(line);
  if (words.empty() || words[0].starts_with('#')) return true;
  const Command* found = Find(words[0]);
  if (!found) {
    LogError("There is no command \"" + words[0] + "\"; \"help\" lists them.");
    return false;
  }
  const Command command = *found;  // it may unregister itself
  try {
    if (words.size() - 1 != command.function->parameters.size())
      throw std::invalid_argument("usage: " + Usage(command));
    const Value result = command.function->call(command.object, {words.begin() + 1, words.end()});
    if (command.function->result) Log(result.ToText());
    return true;
  } catch (const std::exception& failure) {
    LogError(command.name + ": " + failure.what());
    return false;
  }
}

std::vector<std::string> Console::Complete(std::string_view line) const {
  const auto words = Words(line);
  const bool newWord = line.empty() || line.back() == ' ';
  const size_t index = words.size() - (newWord ? 0 : 1);
  const std::string start = newWord ? "" : words.back();
  std::vector<std::string> candidates;
  if (index == 0) {
    for (const Command& command : Commands()) candidates.push_back(command.name);
  } else if (const Entry* entry = FindEntry(words[0]); entry && index <= entry->command.function->parameters.size()) {
    const Type& type = entry->command.function->parameters[index - 1]();
    for (const Enumerator& enumerator : type.enumerators) candidates.emplace_back(enumerator.name);
    if (type.kind == Kind::BOOL) candidates = {"true", "false"};
    for (const auto& [argument, companion] : entry->companions)
      if (argument == index - 1) candidates = companion();
  }
  std::erase_if(candidates, [&](const std::string& candidate) { return !candidate.starts_with(start); });
  return candidates;
}

void Console::SetCompanion(std::string_view command, size_t argument, Companion companion) {
  for (Entry& entry : entries_)
    if (entry.command.name == command) entry.companions.emplace_back(argument, std::move(companion));
}

}  // namespace engine
