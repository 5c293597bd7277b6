#pragma once
#include <filesystem>
#include <functional>

namespace corvantis {

// Asks before a new game takes this autosave's place; where there is none it starts at once.
void ReplaceAutosave(const std::filesystem::path& autosave, std::function<void()> start);

}  // namespace corvantis
