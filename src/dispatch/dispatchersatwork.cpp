#include "dispatch/dispatchersatwork.h"

#include "core/collections/lists.h"
#include "level/dispatchersmanager.h"
#include "staff/dispatcher.h"

namespace corvantis {

DispatchersAtWork::DispatchersAtWork(const DispatchersManager& staff, engine::Event<>& dutyStarted) : staff_(staff) {
  dutyStarted.Add(this, [this] { controllers_.clear(); });
}

void DispatchersAtWork::CustomUpdate(float gameSeconds) {
  if (staff_.Dispatchers().empty()) return;
  const auto& dispatcher = NextElement(staff_.Dispatchers(), turn_);
  controllers_.try_emplace(dispatcher, *dispatcher).first->second.CustomUpdate(gameSeconds);
}

}  // namespace corvantis
