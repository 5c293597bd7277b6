#pragma once
#include <filesystem>

// What the game ships with, as this build made it.
std::filesystem::path DataFolder();
