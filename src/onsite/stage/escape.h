#pragma once

namespace corvantis {

class OnsiteScene;

// After a squad was wiped out: unless an armed one is left, the suspects flee into a new scene of the same incident.
void TryRunAwayWithSuspects(OnsiteScene& stage);

}  // namespace corvantis
