// An event that many may hear:
//   Event<int> MoneyUpdated;                                    // beside what changes
//   MoneyUpdated.Add(this, &MoneyCounter::OnMoneyUpdated);      // in the one who listens
//   MoneyUpdated(money);                                        // after the change
// Handlers run in the order in which they were added, over the list as it stood when the event was
// raised. One that throws is logged and the rest run. A subscriber that is gone is never called.
#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

void LogException(const std::exception& failure);
std::string ReadableName(const std::type_info& type);

// Base of whoever listens, or is referred to by Ref: both end with it.
class Subscriber {
 public:
  Subscriber();
  Subscriber(const Subscriber&) : Subscriber() {}
  Subscriber& operator=(const Subscriber&) { return *this; }
  virtual ~Subscriber() { EndLife(); }

  const std::shared_ptr<bool>& Life() const { return alive_; }

 protected:
  void EndLife() { *alive_ = false; }

 private:
  std::shared_ptr<bool> alive_;
};

// All that doesn't depend on the arguments, so that it is compiled once and not for every kind of event.
class EventHandlers {
 public:
  void RemoveAll(const Subscriber* subscriber);
  void Clear() { handlers_.reset(); }
  bool HasSubscribers() const;
  // The types of those who listen, so that a check can name what was left hooked.
  std::vector<std::string> Subscribers() const;

 protected:
  using Call = std::function<void(const void* arguments)>;  // a tuple of references to them
  struct Handler {
    std::shared_ptr<bool> alive;
    const Subscriber* subscriber;
    std::string key;  // which member function: its bytes, since pointers to members have no order
    const std::type_info* type;
    Call call;
  };
  using Handlers = std::vector<Handler>;

  void Add(const Subscriber& subscriber, std::string key, Call call);
  void Remove(const Subscriber* subscriber, const std::string& key);
  void Raise(const void* arguments) const;
  void Raise(const Handler& handler, const void* arguments) const;  // unless it has left
  Handlers Living() const;

 private:
  Handlers& Changeable();
  std::shared_ptr<Handlers> handlers_;
};

template <class... Arguments>
class Event : public EventHandlers {
 public:
  template <class T, class C>
  void Add(T* subscriber, void (C::*handler)(Arguments...)) {
    EventHandlers::Add(*subscriber, Key(handler), [subscriber, handler](const void* all) {
      std::apply([&](auto&... arguments) { (subscriber->*handler)(arguments...); }, *static_cast<const All*>(all));
    });
  }
  // For handlers that are never removed one by one.
  template <class T>
  void Add(T* subscriber, std::type_identity_t<std::function<void(Arguments...)>> handler) {
    EventHandlers::Add(*subscriber, {}, [handler = std::move(handler)](const void* all) {
      std::apply(handler, *static_cast<const All*>(all));
    });
  }
  // Takes out the one that was added last.
  template <class T, class C>
  void Remove(T* subscriber, void (C::*handler)(Arguments...)) {
    EventHandlers::Remove(subscriber, Key(handler));
  }

  void operator()(Arguments... arguments) const {
    const All all(arguments...);
    Raise(&all);
  }
  // For raising it bit by bit: a call for each handler of this moment, which does nothing once that one has left.
  std::vector<std::function<void(Arguments...)>> OneByOne() const {
    std::vector<std::function<void(Arguments...)>> calls;
    for (const Handler& handler : Living())
      calls.push_back([this, handler](Arguments... arguments) {
        const All all(arguments...);
        Raise(handler, &all);
      });
    return calls;
  }

 private:
  using All = std::tuple<Arguments&...>;

  template <class F>
  static std::string Key(F handler) {
    return std::string(reinterpret_cast<const char*>(&handler), sizeof handler);
  }
};

// Whether any of those who hear the question has set the answer.
inline bool Ask(const Event<bool&>& question) {
  bool answer = false;
  question(answer);
  return answer;
}

}  // namespace engine
