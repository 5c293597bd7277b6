#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/collections/nicedictionary.h"
#include "engine/base/event.h"
#include "engine/base/routine.h"

namespace corvantis {

class CityArea;
class ILocationProvider;
class IncidentInstance;
class IncidentType;
class LevelData;
class ScenarioConversationsGenerationStrategy;

// The calls that can be played in one city: GameManager::instance->conversations. Each is read when it is first needed.
class ScenarioConversations : public engine::Subscriber {
 public:
  explicit ScenarioConversations(std::weak_ptr<CityArea> cityArea);

  // Reads them in advance, a few in each frame.
  engine::Routine LoadAllCalls();
  // Null, and logged, where its file is missing or broken. One that is read anew brings its texts and recordings.
  std::shared_ptr<IncidentType> TryToLoadConversation(const std::string& id, bool forceReload = false);
  // Its incident with the conversation, not yet on the map; null where it can't be read or finds no place.
  std::shared_ptr<IncidentInstance> LoadConversationByID(const std::string& id, bool forceReload = false,
                                                         std::shared_ptr<ILocationProvider> locationProvider = {});

  // The title of any type of incident, also of a call not yet played since the program began; its id where it has none.
  std::string TitleOf(const std::string& typeId);
  bool Has(std::string_view typeId) const { return allConversations_.contains(typeId); }

  // Whether calls are on and a district has its places. "any" always can.
  bool CanSpawnCall(const std::string& id);
  // The next of the level's queue that fits. When none is left, all come again.
  std::optional<std::string> DrawRandomCall(LevelData& level);
  // Unused: an order that a story sets for its duty. None is drawn from it.
  std::shared_ptr<ScenarioConversationsGenerationStrategy> customGenerator;

 private:
  void Read(const std::string& id);
  void UseTexts(const IncidentType& call);
  void UseTexts(const std::filesystem::path& folder);
  bool MayBeDrawn(const std::string& id, const LevelData& level);
  std::optional<std::string> NextInQueue(LevelData& level);

  std::weak_ptr<CityArea> cityArea_;
  NiceDictionary<std::string, std::shared_ptr<IncidentType>> allConversations_;
  std::set<std::string> tried_;                   // a broken file is reported once
  std::vector<std::filesystem::path> withTexts_;  // folders whose texts are loaded, and again in a new language
};

}  // namespace corvantis
