#pragma once
#include <string_view>

#include "engine/base/math.h"

namespace corvantis {

// By its name in data/layouts/styles.xml.
engine::Color StyleColor(std::string_view name);

}  // namespace corvantis
