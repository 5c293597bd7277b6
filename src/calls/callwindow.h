#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "calls/callrequest.h"
#include "calls/callschedule.h"
#include "engine/scene/component.h"

namespace corvantis {

class Conversation;
class DialoguePlayer;
class Incident;
class IncidentInstance;
class Scene;

// How the caller was located: by a line's script, by the network's search, or UNKNOWN: the place was known from the
// start, or is set because the call ends.
enum class SetLocationType { CALL, BTS_SEARCH, UNKNOWN };

struct StartCallEventArgs {
  bool canStart = true;
};

// The emergency line: GameManager::instance->callWindow. One call at a time rings, is picked up, talked through and
// ended here; its caller may be located before or after the end. Screens only show it.
class CallWindow final : public engine::Component {
 public:
  CallSchedule schedule;
  engine::Ref<DialoguePlayer> dialogue;  // says the lines and offers the answers

  // Waits until the line is free and the schedule's next call is due.
  engine::Routine AwaitTurn() const;
  // Both end once the call rings or was given up. TryStartCall waits for the call's turn in the schedule, StartCall
  // only for a free line.
  engine::Routine TryStartCall(CallRequest request);
  engine::Routine StartCall(CallRequest request);

  // Picks up.
  void StartConversation();
  void EndConversation();
  void EndConversationWithSetLocation();
  // Puts the caller's scene on the map, also of a call that never rang. Null if it was there already, or has ended.
  Scene* SetLocation(Conversation& conversation, bool centerCamera, SetLocationType type);
  // Drops a call with its incident. The caller's scene and each other one on the map cost their `opinionOnIgnore`.
  void IgnoreCallIncident(Conversation& conversation);

  std::shared_ptr<Conversation> currentConv;                 // rings, or is being talked through
  engine::Ref<Incident> callIncident;                        // of the current call, once it is answered
  engine::Ref<Scene> currentConversationScene;               // once its caller is located
  std::shared_ptr<Conversation> lastConversation;            // the one that ended last
  std::vector<std::shared_ptr<Conversation>> unmappedCalls;  // answered, their callers not yet located
  std::vector<std::shared_ptr<Conversation>> callsPlayedThisDuty;

  bool AnyCallIsPlaying() const { return currentConv != nullptr; }
  bool IsRinging() const { return currentConv && !IsRollingConversation(); }
  bool IsRollingConversation() const;
  // How much of the time to pick up has passed, 0 to 1.
  float PickUpProgress() const { return pickUpProgress_; }

  engine::Event<const std::string&, StartCallEventArgs&> CallStarting;  // a listener may forbid it
  engine::Event<> CallStarted;                                          // it rings
  engine::Event<> OnCallForced;                                         // it is about to pick itself up
  engine::Event<> CallPickedUp;
  engine::Event<> CallEnded;             // answered or not; it is `lastConversation` now
  engine::Event<> OnCallPickUpDeadline;  // it was missed
  engine::Event<Conversation&, Scene&> CallerLocated;
  engine::Event<Conversation&> CallIgnored;

 private:
  void Created() override;
  void Update() override;

  std::shared_ptr<IncidentInstance> Load(const CallRequest& request) const;
  bool MayStart(const std::string& callId) const;
  void Ring(std::shared_ptr<IncidentInstance> instance, const CallRequest& request);
  engine::Routine AwaitPickUp();
  void MissCall();
  void SearchCaller(Conversation& conversation);
  bool IsSearching() const;
  void Forget(const Conversation& conversation);
  Scene* SpawnCallersScene(Conversation& conversation);
  void LoseCaller();
  void HangUp();
  void EndCalls();

  std::shared_ptr<IncidentInstance> instance_;  // of the current call
  CallRequest request_;
  engine::Routines::Id deadline_ = 0;
  float pickUpProgress_ = 0;
};

}  // namespace corvantis
