#pragma once

namespace corvantis {

// What becomes of the scenes on the map when a duty or an incident is ended from code.
enum class ForceFinishType { SOLVE_ALL, IGNORE_ALL };

}  // namespace corvantis
