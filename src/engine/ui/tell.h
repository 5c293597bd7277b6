// Whether setting a value tells those who listen for it. Screens that show a value set it silently.
#pragma once

namespace engine {

enum class Tell { LISTENERS, NOBODY };

}  // namespace engine
