// One incident that is happening:
//   IncidentInstance::Builder{.type = type, .district = district}.Build()
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "content/incidents/scenetype.h"
#include "core/collections/nicedictionary.h"
#include "core/update/gameevent.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "script/script.h"
#include "script/scriptmeter.h"

namespace corvantis {

class CallWindow;
class Conversation;
class DialogTimer;
class District;
class ILocationProvider;
class IncidentDialog;
class IncidentScene;
class IncidentType;
class Location;

class IncidentInstance final : public engine::Subscriber, public std::enable_shared_from_this<IncidentInstance> {
 public:
  static constexpr const char* typeName = "IncidentInstance";
  static void Describe(engine::Members<IncidentInstance>& members);

  struct Builder {
    std::shared_ptr<const IncidentType> type;
    std::shared_ptr<District> district = {};                   // none: one that has the places that the type needs
    std::shared_ptr<ILocationProvider> locationProvider = {};  // takes the place of the district

    // With its conversation, where the type has a dialogue. Null where a scene finds no place and `breakOnFail` is set.
    std::shared_ptr<IncidentInstance> Build(bool breakOnFail = true) const;
  };

  IncidentInstance(std::shared_ptr<const IncidentType> type, std::shared_ptr<ILocationProvider> locationProvider);

  const std::shared_ptr<const IncidentType> type;
  const std::shared_ptr<ILocationProvider> locationProvider;
  const int wording;                                   // from 1 on
  std::vector<std::shared_ptr<IncidentScene>> scenes;  // on the map or not
  float opinionEffect = 0;                             // not negative: resolved
  float startedAt = 0;                                 // duty time, when it came on the map
  bool failed = false;                                 // while it was made: a scene has found no place
  bool isRandom = false;                               // no story, event or call has asked for it

  std::string Title() const;
  std::string reportTitle;  // what the player has called one of its scenes
  // A text of content, in the wording in which this one came: "key.2" and so on where it exists, else "key".
  std::string TextOf(const std::string& key) const { return TextIn(wording, key); }
  static std::string TextIn(int wording, const std::string& key);

  // Of a call.
  std::shared_ptr<const IncidentDialog> dialog;
  std::shared_ptr<Conversation> conversation;
  engine::Ref<CallWindow> callWindow;  // once it rings
  std::vector<std::shared_ptr<DialogTimer>> dialogTimers;
  void StartDialogTimers();

  // What scripts ask of the map, by a scene's id. Without a location it appears at its own.
  engine::Event<const std::string&, std::shared_ptr<Location>> onSceneSpawnAction;
  engine::Event<const std::string&> onSceneSolveAction, onSceneFailAction;
  bool skipSearchSceneId = false;  // a search that is solved now reveals nothing
  // A script wants the player asked whether to give up the duty.
  static inline GameEvent<> QuitDutyAsked{"QuitDutyAsked"};

  // Names are looked up in the invokers, then in the incident, then among the ids. A failure is logged and ends the
  // script.
  void Exec(const engine::Value& invoker, const ExprParsedOrRaw& script);
  void Exec(const engine::Value& invoker, const engine::Value& invoker2, const ExprParsedOrRaw& script);
  // Defined beside the functions that scripts may call, which know the whole game.
  Scope ScopeOf(const std::vector<engine::Value>& invokers);
  static const std::vector<const engine::Type*>& TypesWithFunctions();  // of those in such a scope
  // Replaces what had that id; an empty one names nothing.
  void AddIdMapping(const std::string& id, engine::Value object);

  // Null where there is none.
  std::shared_ptr<IncidentScene> FindScene(std::string_view id) const;
  // Adds a scene that another type defines; null if that type has none of this id.
  std::shared_ptr<IncidentScene> AddSceneFrom(const std::shared_ptr<const IncidentType>& other, std::string_view id);

  // Every type that its scenes were shown as, combined; UNKNOWN for a call.
  SceneType GetIncidentType() const;

 private:
  void CreateScenes(bool breakOnFail);
  IncidentScene& AddScene(const std::shared_ptr<const IncidentType>& definedBy, size_t index);
  bool InitScene(IncidentScene& scene);
  void CreateConversation();
  void Run(const std::vector<engine::Value>& invokers, const ExprParsedOrRaw& script);

  NiceDictionary<std::string, engine::Value> idToIncidentElement_;
  size_t leftForScripts_ = ScriptMeter::ALLOWANCE;
  bool areScriptsStopped_ = false;  // once that was all used
};

}  // namespace corvantis
