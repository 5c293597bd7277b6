#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/nicedictionary.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "incidents/live/conversationelement.h"

namespace corvantis {

class Incident;
class IncidentDialog;
class IncidentScene;
struct IncidentDialogOptionTemplate;

struct TranscriptLine {
  SpeakerType speaker;
  std::string text;
  size_t shown = 0;  // bytes of it that have been typed

  std::string_view Shown() const { return std::string_view(text).substr(0, shown); }
};

// The dialogue of one call, what was said of it, and how far the search for the caller is. data/Calls/README.md tells
// the format.
class Conversation {
 public:
  static constexpr const char* typeName = "Conversation";
  static void Describe(engine::Members<Conversation>& members);

  explicit Conversation(std::string id) : id(std::move(id)) {}
  Conversation(const Conversation&) = delete;
  // Needs `loadedFromPath`.
  void LoadFrom(const IncidentDialog& dialog);

  std::string id;
  std::string loadedFromPath;  // its folder
  NiceDictionary<std::string, std::shared_ptr<ConversationElement>> conversationElements;
  ConversationElement* start = nullptr;
  // One that doesn't exist is made if `create` says so, else null.
  std::shared_ptr<ConversationElement> GetElementByID(const std::string& elementId, bool create = false);

  // Times are game seconds.
  float timeToExpired = 35;         // for picking up
  bool forceStart = false;          // it can't be missed, and doesn't end before the caller is located
  bool rolling = false;             // from picking up to hanging up
  float talkTime = 0;               // real seconds, without those in the Esc menu
  bool callerGaveUp = false;        // hung up, since nobody answered
  bool canTriggerOnArrive = false;  // a unit has reached one of its scenes
  float amountOfCorrectAnswer = 0;
  NiceDictionary<std::string, std::string> specialAttribute;  // for scripts

  std::vector<TranscriptLine> transcript;
  std::string Text() const;
  engine::Event<> TranscriptChanged;  // a line was added, or more of the last one shows

  std::shared_ptr<IncidentScene> incidentScene;  // the caller's
  engine::Ref<Incident> callIncident;            // from picking up on
  bool isLocationSet = false;                    // the caller's scene is on the map
  bool settingLocation = false;                  // the caller is being located, and then the call ends
  float timeToSetLocation = 240;                 // until the network has found the caller; 0 or less: never
  float timeLeftToSetLocation = 240;
  float GetSetLocationProgress() const;
  engine::Event<> OnSetLocation;
  // Makes another of the call's scenes the caller's, as long as the caller isn't located.
  void SetCallerScene(std::string_view sceneId);

 private:
  void SetElementFrom(const IncidentDialogOptionTemplate& option);
};

}  // namespace corvantis
