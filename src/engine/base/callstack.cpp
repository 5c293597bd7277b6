#include "engine/base/callstack.h"

#include <boost/stacktrace.hpp>

namespace engine {

std::string CallStack() { return boost::stacktrace::to_string(boost::stacktrace::stacktrace(1, 64)); }

}  // namespace engine
