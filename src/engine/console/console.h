// Commands by name with typed arguments: for testers in a window of the game, for scripts on standard input.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/type.h"
#include "engine/base/value.h"

namespace engine {

class Console {
 public:
  using Texts = std::vector<std::string>;
  using Companion = std::function<Texts()>;  // what an argument may be

  struct Parameter {
    std::string name;
    Companion companion = {};
    bool confidential = false;  // it and those after it stay out of the log
  };
  struct Command {
    // The action's parameters are the command's; it fails by throwing, and what it returns is logged.
    template <class Action>
    Command(std::string name, std::string description, Action action)
        : name(std::move(name)), description(std::move(description)) {
      detail::Fill<void>(function, +action);
      parameters.resize(function.parameters.size());
    }
    std::string Usage() const;  // "AddSquad <type: text> <amount: whole number>"

    std::string name, description;
    Function function;
    std::vector<Parameter> parameters;
  };

  Console();
  ~Console();
  static Console& Current();

  // A later command of the same name takes the earlier one's place.
  void Add(Command command);
  template <class Action>
  void Add(std::string name, std::string description, Action action) {
    Add(Command(std::move(name), std::move(description), action));
  }
  void Remove(const std::string& name) { commands_.erase(name); }
  void SetCompanion(const std::string& command, size_t argument, Companion companion);

  const std::map<std::string, Command>& Commands() const { return commands_; }
  // The one that the line begins with; null where there is none.
  const Command* Find(std::string_view line) const;

  // `Name argument "two words"`; the result or what went wrong is logged. False where it failed.
  bool Run(std::string_view line);
  // The line as the log may show it.
  std::string Echo(std::string_view line) const;

  // What the word at the end of the line may become, whatever its case: commands, enumerators, truth values, and for
  // arguments that have one the texts of a companion.
  Texts Candidates(std::string_view line) const;
  // With that word as far as the candidates agree.
  std::string Completed(std::string_view line) const;

  void Show() { ShowAsked(); }
  Event<> ShowAsked;  // the window that shows the console listens

 private:
  std::map<std::string, Command> commands_;
  Console* previous_ = nullptr;
};

}  // namespace engine
