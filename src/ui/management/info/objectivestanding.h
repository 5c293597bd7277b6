#pragma once
#include <string>

namespace corvantis {

class GenericObjective;

// How a goal stands that has no bar because it is a limit or a share: the figure, and the incidents that count for it.
// Empty for any other.
std::string StandingOf(const GenericObjective& objective);

}  // namespace corvantis
