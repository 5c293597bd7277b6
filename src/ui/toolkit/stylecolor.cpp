#include "ui/toolkit/stylecolor.h"

#include "engine/ui/layout/layouts.h"

namespace corvantis {

engine::Color StyleColor(std::string_view name) { return engine::Layouts::Current().GetStyles().GetColor(name); }

}  // namespace corvantis
