#pragma once
#include "engine/base/members.h"

namespace corvantis {

class StoryModule;

// What the scripts of story modules may call.
void DescribeStoryFunctions(engine::Members<StoryModule>& members);

}  // namespace corvantis
