#pragma once

namespace corvantis {

inline constexpr int LAST_CAMPAIGN_DUTY = 32;  // counted from 0

}  // namespace corvantis
