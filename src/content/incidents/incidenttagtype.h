#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// The conditions of a duty, as flags. Content files spell them this way.
enum class IncidentTagType {
  None = 0,
  Day = 1,
  Night = 2,
  Hot = 4,
  Cold = 8,
  Rain = 16,
  Snow = 32,
  Wind = 64,
  Clouds = 128,
  Evening = 256,    // when schools, offices and building sites are empty, but night hasn't begun
  Late = 512,       // when bars are closed and parties over
  Vacation = 1024,  // of schools
  Drizzle = 2048,   // rain of any strength
  Early = 4096      // when parties have yet to begin
};
ENUMERATORS(IncidentTagType, None, Day, Night, Hot, Cold, Rain, Snow, Wind, Clouds, Evening, Late, Vacation, Drizzle,
            Early)

}  // namespace corvantis
