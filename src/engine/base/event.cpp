#include "engine/base/event.h"

#include <algorithm>

namespace engine {
namespace {

constexpr auto IS_GONE = [](const auto& handler) { return !*handler.alive; };

template <class Handler>
void CallSafely(const Handler& handler, const void* arguments) {
  try {
    if (*handler.alive) handler.call(arguments);
  } catch (const std::exception& failure) {
    LogException(failure);
  }
}

}  // namespace

Subscriber::Subscriber() : alive_(std::make_shared<bool>(true)) {}

void EventHandlers::Add(const Subscriber& subscriber, std::string key, Call call) {
  Handlers& handlers = Changeable();
  if (handlers.size() == handlers.capacity()) {  // not each time: a screen may add thousands
    std::erase_if(handlers, IS_GONE);
    handlers.reserve(2 * handlers.size() + 1);
  }
  handlers.push_back({subscriber.Life(), &subscriber, std::move(key), &typeid(subscriber), std::move(call)});
}

void EventHandlers::Remove(const Subscriber* subscriber, const std::string& key) {
  Handlers& handlers = Changeable();
  const auto last = std::find_if(handlers.rbegin(), handlers.rend(), [&](const Handler& h) {
    return *h.alive && h.subscriber == subscriber && h.key == key;
  });
  if (last != handlers.rend()) handlers.erase(std::next(last).base());
}

void EventHandlers::RemoveAll(const Subscriber* subscriber) {
  std::erase_if(Changeable(), [&](const Handler& h) { return h.subscriber == subscriber; });
}

void EventHandlers::Raise(const void* arguments) const {
  const auto now = handlers_;
  if (!now) return;
  for (const Handler& handler : *now) CallSafely(handler, arguments);
}

void EventHandlers::Raise(const Handler& handler, const void* arguments) const {
  const auto same = [&](const Handler& h) { return h.alive == handler.alive && h.key == handler.key; };
  if (handlers_ && std::ranges::any_of(*handlers_, same)) CallSafely(handler, arguments);
}

bool EventHandlers::HasSubscribers() const { return handlers_ && !std::ranges::all_of(*handlers_, IS_GONE); }

std::vector<std::string> EventHandlers::Subscribers() const {
  std::vector<std::string> names;
  for (const Handler& handler : Living()) names.push_back(ReadableName(*handler.type));
  return names;
}

EventHandlers::Handlers EventHandlers::Living() const {
  Handlers living = handlers_ ? *handlers_ : Handlers();
  std::erase_if(living, IS_GONE);
  return living;
}

// A copy while the event is being raised.
EventHandlers::Handlers& EventHandlers::Changeable() {
  if (!handlers_ || handlers_.use_count() > 1)
    handlers_ = std::make_shared<Handlers>(handlers_ ? *handlers_ : Handlers());
  return *handlers_;
}

}  // namespace engine
