// A saved game in a list.
#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace corvantis {

struct SaveData;

class SavedGameTag final : public engine::Component {
 public:
  static constexpr const char* typeName = "SavedGameTag";
  static void Describe(engine::Members<SavedGameTag>& members);

  void Init(const SaveData& save, std::function<void()> choose, std::function<void()> remove);
};

std::string CityOfSave(const SaveData& save);  // the file's name where it can't be read
std::string WhenSaved(const SaveData& save);   // "today at 18:20"
// "Free play, duty 3"
std::string KindAndDuty(bool isScenario, bool isCampaign, int dutyNumber);

}  // namespace corvantis
