// An event that many may hear:
//   Event<int> MoneyUpdated;                                    // beside what changes
//   MoneyUpdated.Add(this, &MoneyCounter::OnMoneyUpdated);      // in the one who listens
//   MoneyUpdated(money);                                        // after the change
// Handlers run in the order in which they were added, over the list as it stood when the event was
// raised. One that throws is logged and the rest run. A subscriber that is gone is never called.
#pragma once
#include <algorithm>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

void LogException(const std::exception& failure);
std::string ReadableName(const std::type_info& type);

// Base of whoever listens, or is referred to by Ref: both end with it.
class Subscriber {
 public:
  Subscriber() = default;
  Subscriber(const Subscriber&) {}
  Subscriber& operator=(const Subscriber&) { return *this; }
  virtual ~Subscriber() { EndLife(); }

  const std::shared_ptr<bool>& Life() const { return alive_; }

 protected:
  void EndLife() { *alive_ = false; }

 private:
  std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

template <class... Arguments>
class Event {
 public:
  template <class T, class C>
  void Add(T* subscriber, void (C::*handler)(Arguments...)) {
    Add(subscriber, Key(handler),
        [subscriber, handler](Arguments... arguments) { (subscriber->*handler)(arguments...); });
  }
  // For handlers that are never removed one by one.
  template <class T>
  void Add(T* subscriber, std::type_identity_t<std::function<void(Arguments...)>> handler) {
    Add(subscriber, std::string(), std::move(handler));
  }
  // Takes out the one that was added last.
  template <class T, class C>
  void Remove(T* subscriber, void (C::*handler)(Arguments...)) {
    Handlers& handlers = Changeable();
    auto last = std::find_if(handlers.rbegin(), handlers.rend(), [&](const Handler& h) {
      return !IsGone(h) && h.subscriber == subscriber && h.key == Key(handler);
    });
    if (last != handlers.rend()) handlers.erase(std::next(last).base());
  }
  void RemoveAll(const Subscriber* subscriber) {
    std::erase_if(Changeable(), [&](const Handler& h) { return h.subscriber == subscriber; });
  }
  void Clear() { handlers_.reset(); }

  void operator()(Arguments... arguments) const {
    const auto now = handlers_;
    if (!now) return;
    for (const Handler& handler : *now) Call(handler, arguments...);
  }
  // For raising it bit by bit: a call for each handler of this moment, which does nothing once that one has left.
  std::vector<std::function<void(Arguments...)>> OneByOne() const {
    std::vector<std::function<void(Arguments...)>> calls;
    for (const Handler& handler : Living())
      calls.push_back([this, handler](Arguments... arguments) {
        const auto same = [&](const Handler& h) { return h.alive == handler.alive && h.key == handler.key; };
        if (handlers_ && std::any_of(handlers_->begin(), handlers_->end(), same)) Call(handler, arguments...);
      });
    return calls;
  }

  bool HasSubscribers() const { return handlers_ && !std::all_of(handlers_->begin(), handlers_->end(), IsGone); }
  // The types of those who listen, so that a check can name what was left hooked.
  std::vector<std::string> Subscribers() const {
    std::vector<std::string> names;
    for (const Handler& handler : Living()) names.push_back(ReadableName(*handler.type));
    return names;
  }

 private:
  struct Handler {
    std::shared_ptr<bool> alive;
    const Subscriber* subscriber;
    std::string key;  // which member function: its bytes, since pointers to members have no order
    const std::type_info* type;
    std::function<void(Arguments...)> call;
  };
  using Handlers = std::vector<Handler>;

  template <class T>
  void Add(T* subscriber, std::string key, std::function<void(Arguments...)> call) {
    Handlers& handlers = Changeable();
    if (handlers.size() == handlers.capacity()) {  // not each time: a screen may add thousands
      std::erase_if(handlers, IsGone);
      handlers.reserve(2 * handlers.size() + 1);
    }
    handlers.push_back({subscriber->Life(), subscriber, std::move(key), &typeid(*subscriber), std::move(call)});
  }
  static bool IsGone(const Handler& handler) { return !*handler.alive; }
  static void Call(const Handler& handler, Arguments... arguments) {
    try {
      if (*handler.alive) handler.call(arguments...);
    } catch (const std::exception& failure) {
      LogException(failure);
    }
  }
  template <class F>
  static std::string Key(F handler) {
    return std::string(reinterpret_cast<const char*>(&handler), sizeof handler);
  }
  Handlers Living() const {
    Handlers living = handlers_ ? *handlers_ : Handlers();
    std::erase_if(living, IsGone);
    return living;
  }
  // A copy while the event is being raised.
  Handlers& Changeable() {
    if (!handlers_ || handlers_.use_count() > 1)
      handlers_ = std::make_shared<Handlers>(handlers_ ? *handlers_ : Handlers());
    return *handlers_;
  }

  std::shared_ptr<Handlers> handlers_;
};

}  // namespace engine
