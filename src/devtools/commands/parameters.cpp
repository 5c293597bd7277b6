#include "devtools/commands/parameters.h"

#include <algorithm>
#include <functional>

#include "catalogue/gamecontent.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttypes.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "engine/scene/world.h"
#include "flow/start/customstart.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "level/saves/savesfolder.h"
#include "map/records/builtincities.h"
#include "scenarios/events/eventfactory.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "tutorials/tutorialmanager.h"
#include "ui/cinema/cinemacommands.h"
#include "ui/ingame/units/unitroutes.h"
#include "units/radio/radiomessage.h"

namespace corvantis {
namespace {

using Texts = engine::Console::Texts;

template <class Things, class Name>
Texts NamesOf(const Things& things, Name name) {
  Texts names;
  for (const auto& thing : things) names.emplace_back(std::invoke(name, thing));
  return names;
}

template <auto list, auto name>
Texts NamesInLevel() {
  const LevelData* level = LevelDataHelper::GetLevelData();
  return level ? NamesOf(level->*list, name) : Texts();
}

const GameManager* GameWithCity() {
  return GameManager::instance && GameManager::instance->incidentTypes ? GameManager::instance.Get() : nullptr;
}

Texts IncidentIds() { return GameWithCity() ? GameWithCity()->incidentTypes->GetIncidentTypeIds() : Texts(); }

Texts LiveIncidentIds() {
  if (!GameWithCity()) return {};
  return NamesOf(GameWithCity()->incidentList, [](const Incident* incident) { return incident->Object().name; });
}

Texts DistrictNames() {
  return GameWithCity() ? NamesOf(GameWithCity()->cityArea->districts, &District::DistrictName) : Texts();
}

// The calls of events need their event.
Texts CallIds(bool from911) {
  Texts ids = GetAllCallsIds(true);
  std::erase_if(ids, [&](const std::string& id) { return id.starts_with("c_op_") || IsCallFrom911(id) != from911; });
  return ids;
}

Texts VehicleIds() { return NamesOf(GameContent::instance().GetAllVehicles(), &VehicleType::id); }

Texts TutorialIds() {
  return TutorialManager::instance ? NamesOf(TutorialManager::instance->GetTutorials(), &GenericTutorial::Id) : Texts();
}

Texts SaveNames() {
  GameSaves::FinishWriting();
  Texts names;
  if (std::error_code none; !std::filesystem::is_directory(GameSaves::GetSaveDirectory(), none)) return names;
  for (const auto& file : engine::ListFiles(GameSaves::GetSaveDirectory(), ".json"))
    if (GameSaves::IsSaveFile(file.filename().native())) names.push_back(file.stem().string());
  return names;
}

void AddMemberPaths(const engine::Type& type, const std::string& before, Texts& paths) {
  for (const engine::Member& member : type.members)
    if (const std::string path = before + std::string(member.name); member.type().members.empty())
      paths.push_back(path);
    else
      AddMemberPaths(member.type(), path + ".", paths);
}

template <class T>
Texts MemberPaths() {
  Texts paths;
  AddMemberPaths(engine::TypeOf<T>(), "", paths);
  return paths;
}

using enum ParameterKind::Use;

constexpr ParameterKind PARAMETER_KINDS[] = {
    {"callID", SUGGESTED, [] { return CallIds(false); }},
    {"call911ID", SUGGESTED, [] { return CallIds(true); }},
    {"incidentID", ONLY_THESE, IncidentIds},
    {"liveIncident", ONLY_THESE, LiveIncidentIds},
    {"districtName", ONLY_THESE, DistrictNames},
    {"vehicleId", ONLY_THESE, VehicleIds},
    {"vehicleIds", SUGGESTED, VehicleIds},
    {"reinforcementId", ONLY_THESE,
     [] { return NamesOf(GameContent::instance().GetReinforcements(), &PredefinedSquad::id); }},
    {"service", ONLY_THESE,
     [] {
       return Texts{"police", "fire", "medical"};
     }},
    {"squadName", ONLY_THESE, NamesInLevel<&LevelData::squads, &Squad::Name>},
    {"dispatcherName", ONLY_THESE, NamesInLevel<&LevelData::dispatchers, &Dispatcher::FullName>},
    {"radioMessage", ONLY_THESE, [] { return NamesOf(RadioMessages(), &RadioMessage::id); }},
    {"smId", ONLY_THESE, NamesInLevel<&LevelData::storyModulesList, &StoryModule::id>},
    {"objId", ONLY_THESE, NamesInLevel<&LevelData::allObjectives, &GenericObjective::id>},
    {"eventId", SUGGESTED, ScenarioEventIds},
    {"cutsceneName", ONLY_THESE, CutsceneNames},
    {"lineName", SUGGESTED,
     [] {
       return NamesOf(engine::World::Current().FindAll<UnitRoutes>(), [](auto* one) { return one->Object().name; });
     }},
    {"tutorialId", ONLY_THESE, TutorialIds},
    {"mail", ONLY_THESE, [] { return Texts{"welcome", "wife", "joke", "beer", "beer2", "fakebomb", "placeHolder"}; }},
    {"notificationType", ONLY_THESE,
     [] {
       return Texts{"INFO", "SUCCESS", "FAILURE"};
     }},
    {"saveName", SUGGESTED, SaveNames},
    {"customStart", ONLY_THESE, CustomStartData::List},
    {"lang", SUGGESTED, [] { return NamesOf(LXManager::GetLanguageFiles(), &LanguageFile::code); }},
    {"setting", SUGGESTED, MemberPaths<Config>},
    {"fieldName", SUGGESTED, MemberPaths<LevelData>},
};

}  // namespace

const ParameterKind* FindParameterKind(std::string_view name) {
  const auto kind = std::ranges::find(PARAMETER_KINDS, name, &ParameterKind::name);
  return kind == std::end(PARAMETER_KINDS) ? nullptr : kind;
}

engine::Console::Parameter ParameterNamed(std::string_view name) {
  const ParameterKind* kind = FindParameterKind(name);
  // A setting may be a secret, such as the PIN of the viewers' votes.
  return {std::string(name), kind ? kind->values : nullptr, name == "settingValue"};
}

}  // namespace corvantis
