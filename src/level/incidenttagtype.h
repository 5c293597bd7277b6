#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// The conditions of a duty, as flags. Content files spell them this way.
enum class IncidentTagType { None = 0, Day = 1, Night = 2, Hot = 4, Cold = 8, Rain = 16, Snow = 32, Wind = 64 };
ENUMERATORS(IncidentTagType, None, Day, Night, Hot, Cold, Rain, Snow, Wind)

}  // namespace corvantis
