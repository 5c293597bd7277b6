#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What a web service says of its answer.
enum class ResponseStatus { OK, NOT_FOUND, ERROR };
ENUMERATORS(ResponseStatus, OK, NOT_FOUND, ERROR)

}  // namespace corvantis
