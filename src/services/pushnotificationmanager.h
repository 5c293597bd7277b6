#pragma once
#include "engine/base/log.h"

namespace corvantis::PushNotificationManager {

// The place where a port to phones registers with its push service. A desktop has none.
inline void InitializePushNotification() { engine::Log("Push notifications: this platform has no service for them"); }

}  // namespace corvantis::PushNotificationManager
