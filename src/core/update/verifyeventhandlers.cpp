#include "core/update/verifyeventhandlers.h"

#include "engine/base/log.h"
#include "engine/text/format.h"

namespace corvantis {

void VerifyEventHandlers::Report(const std::vector<std::string>& subscribers, std::string_view eventName) {
  for (const std::string& type : subscribers)
    engine::LogError(engine::Format("Object of type {0} is hooked into {1} event", type, eventName));
}

}  // namespace corvantis
