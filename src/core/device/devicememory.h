#pragma once

namespace corvantis {

int DeviceMemoryMB();  // 0: unknown

}  // namespace corvantis
