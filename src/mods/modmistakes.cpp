#include "mods/modmistakes.h"

#include <map>
#include <string>

#include "engine/base/logfilter.h"
#include "mods/modsloader.h"

namespace corvantis {
namespace {

// Messages name the file where they have one: "/…/MyMods/mine/vehicles/v.xml:12: what is wrong".
class MistakeCount {
 public:
  explicit MistakeCount(std::string mods) : mods_(std::move(mods)) {}

  bool operator()(engine::LogMessage& message) {
    if (message.level == engine::LogLevel::INFO) return true;  // no mistake
    const size_t start = message.text.find(mods_);
    if (start == message.text.npos) return true;
    const std::string file = message.text.substr(start, message.text.find(": ", start) - start);
    const std::string name = file.substr(0, file.find(':'));
    int& ofMod = ofMods_[name.substr(0, name.find('/', mods_.size()))];
    if (ofMod == MOST_MISTAKES_OF_A_MOD) return false;
    int& ofFile = ofFiles_[name];
    if (ofFile == MOST_MISTAKES_OF_A_FILE) return false;
    if (++ofFile == MOST_MISTAKES_OF_A_FILE) message.text += "\nNo more mistakes of this file are told.";
    if (++ofMod == MOST_MISTAKES_OF_A_MOD) message.text += "\nNo more mistakes of this mod are told.";
    return true;
  }

 private:
  std::string mods_;
  std::map<std::string, int> ofMods_, ofFiles_;
};

}  // namespace

void TellFewMistakes() { engine::SetLogFilter(MistakeCount(ModsLoader::ModsPath() / "")); }

}  // namespace corvantis
