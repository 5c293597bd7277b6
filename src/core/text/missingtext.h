#pragma once
#include <string_view>

#include "engine/base/event.h"

namespace corvantis {

// LXManager::Get or GetFormat was asked for a text that no language has. Where there needn't be one, callers ask with
// TryGet or GetLocString.
inline engine::Event<std::string_view> OnTextMissing;

}  // namespace corvantis
