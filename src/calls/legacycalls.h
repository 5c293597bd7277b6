#pragma once
#include <string>

namespace corvantis {

// A call file in today's form. Older ones, which mods may still bring, wrap the call in "conversations".
std::string ParseLegacyConversation(std::string text, const std::string& fileName);

}  // namespace corvantis
