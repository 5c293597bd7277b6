// In the messages of failed tests enumerators have their names. The build includes this in every test.
#pragma once
#include <ostream>

#include "engine/base/enumerators.h"

namespace engine {

template <class E>
requires requires(E value) { EnumeratorsOf(value); }
void PrintTo(const E& value, std::ostream* out) { *out << NameOf(value); }

}  // namespace engine

namespace corvantis {
using engine::PrintTo;
}
