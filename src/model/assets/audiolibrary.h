#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace engine {
class Clip;
}

namespace corvantis {

// The short sounds that code and scripted events ask for by their paths in the data folder.
class AudioLibrary {
 public:
  static constexpr const char* typeName = "AudioLibrary";
  static void Describe(engine::Members<AudioLibrary>& members);

  struct Entry {
    static constexpr const char* typeName = "StringToAuio";
    static void Describe(engine::Members<Entry>& members);

    std::string path;        // without the ending
    bool loadLaisy = false;  // kept only from its first use to the end of the duty

    std::shared_ptr<engine::Clip> Clip() const;
  };
  std::vector<Entry> listAudio;

  // What is missing is logged: null here, left out below.
  std::shared_ptr<engine::Clip> Get(std::string_view key) const;
  std::vector<std::shared_ptr<engine::Clip>> GetAll(std::string_view prefix) const;

  // When a duty ends.
  static void ClearLaiseAudio();
};

}  // namespace corvantis
