// The sounds that code and scripted events ask for. A key is a file's path in the data folder, without the ending.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Clip;
}

namespace corvantis::AudioLibrary {

// Null where there is none. Kept for the whole run, or by the second only until the duty ends.
std::shared_ptr<engine::Clip> Get(const std::string& key);
std::shared_ptr<engine::Clip> GetLazy(const std::string& key);

// The keys that begin so, within one folder and in order. It loads nothing.
std::vector<std::string> GetAll(std::string_view prefix);

// When a duty ends.
void ClearLaiseAudio();

}  // namespace corvantis::AudioLibrary
