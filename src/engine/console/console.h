// Commands by name with typed arguments: for testers in a window of the game, for scripts on standard input.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/type.h"
#include "engine/base/value.h"

namespace engine {

class Console {
 public:
  struct Command {
    std::string name;
    std::string description;
    const Function* function = nullptr;
    void* object = nullptr;
    std::shared_ptr<const Function> own;  // of commands that belong to no described class
  };

  Console();
  ~Console();
  static Console& Current();

  // The functions of an object that bear all of these marks, under their own names. A later command of the
  // same name takes the earlier one's place. They end with Unregister, at the latest with the object.
  template <class T>
  std::vector<std::string> Register(T& object, uint32_t marks) {
    return Register(TypeOf<T>(), &object, object.Life(), marks);
  }
  template <class T>
  bool RegisterOne(T& object, std::string_view name) {
    return RegisterOne(TypeOf<T>(), &object, object.Life(), name);
  }
  // A command of its own.
  template <class F>
  void Add(std::string name, std::string description, F function) {
    auto own = std::make_shared<Function>();
    detail::Fill<void>(*own, +function);
    Add({std::move(name), std::move(description), own.get(), nullptr, own}, nullptr);
  }
  void Unregister(std::string_view name);
  void UnregisterAll(const void* object);

  std::vector<Command> Commands() const;  // by name
  const Command* Find(std::string_view name) const;

  // `Name argument "two words"`; the result or what went wrong is logged. False where it failed.
  bool Run(std::string_view line);
  // What the word at the end of the line may become: commands, enumerators, truth values, and for arguments
  // that have them the texts of a companion.
  std::vector<std::string> Complete(std::string_view line) const;
  using Companion = std::function<std::vector<std::string>()>;
  void SetCompanion(std::string_view command, size_t argument, Companion companion);

  void Show() { ShowAsked(); }
  Event<> ShowAsked;  // the window that shows the console listens

 private:
  struct Entry {
    Command command;
    std::shared_ptr<bool> alive;
    std::vector<std::pair<size_t, Companion>> companions;
  };
  std::vector<std::string> Register(const Type& type, void* object, const std::shared_ptr<bool>& alive, uint32_t marks);
  bool RegisterOne(const Type& type, void* object, const std::shared_ptr<bool>& alive, std::string_view name);
  void Add(Command command, std::shared_ptr<bool> alive);
  const Entry* FindEntry(std::string_view name) const;

  std::vector<Entry> entries_;
  Console* previous_ = nullptr;
};

}  // namespace engine
