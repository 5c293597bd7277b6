#pragma once

namespace corvantis::LevelDataHelper {

// What a script may give or take at once: it takes no more than there is, so that no mod ends a career for good. A
// reward counts twice.
int AmountForScript(double amount, bool isReward);

}  // namespace corvantis::LevelDataHelper
