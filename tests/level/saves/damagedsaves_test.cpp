// A save that was edited by hand is refused, or it can be played.
#include <rapidjson/document.h>
#include <rapidjson/pointer.h>
#include <rapidjson/writer.h>

#include <set>

#include "engine/files/file.h"
#include "level/mails.h"
#include "level/setup.h"
#include "level/story.h"
#include "mails/mailinstance.h"
#include "mails/mails.h"
#include "staff/dispatcher.h"
#include "story/storymodulelistdata.h"
#include "support/centre.h"
#include "support/logrecord.h"
#include "support/management.h"
#include "support/smallcity.h"

namespace corvantis {
namespace {

using namespace LevelDataHelper;
using Json = rapidjson::Value;

// The first object or list of each kind in the document.
void FindPlaces(const Json& json, const std::string& place, const std::string& kind, std::set<std::string>& kinds,
                std::vector<std::string>& places) {
  if (!json.IsObject() && !json.IsArray()) return;
  if (kinds.insert(kind).second) places.push_back(place);
  if (json.IsArray())
    for (unsigned i = 0; i < json.Size(); ++i)
      FindPlaces(json[i], place + "/" + std::to_string(i), kind + "/", kinds, places);
  else
    for (const auto& [name, value] : json.GetObject())
      FindPlaces(value, place + "/" + name.GetString(), kind + "/" + name.GetString(), kinds, places);
}

// A list gains a null, an object becomes one.
std::string WithNullAt(const std::string& text, const std::string& place) {
  rapidjson::Document save;
  Json& json = *rapidjson::Pointer(place.c_str()).Get(save.Parse(text.c_str()));
  if (json.IsArray())
    json.PushBack(Json(), save.GetAllocator());
  else
    json.SetNull();
  rapidjson::StringBuffer buffer;
  rapidjson::Writer writer(buffer);
  save.Accept(writer);
  return buffer.GetString();
}

class DamagedSaves : public Management {
 protected:
  static std::string SaveOfAGameUnderWay() {
    AddSquads(1);
    FullSquad("ve_polvan");
    Level().storyModulesList = StoryModuleListData::FromXml(R"x(<data><storyModule id="m">
        <objective id="o" isHidden="true" dutiesToComplete="9" progressCheckFunction="CheckTicketsCash()" goalDefinition="5"/>
        </storyModule></data>)x")
                                   ->storyModules;
    ActivateStoryModule("m");
    Level().neighboursData = OneDistrict();
    Level().dispatchers = {Dispatcher::RandomDispatcher()};
    Game().StartInManagementDeployment(true);
    PlayDuty(1);
    Level().buyableMembers.resize(1);
    Level().members.back()->hp = 10;
    TeamMemberInjured(Level().members.back(), 1);
    AddMail(Mails::Hired(*Level().members.back(), Level()));
    GameSaves::Save("whole", false);
    return std::string(GameSaves::LastLevelDataSave());
  }

  void Play(std::shared_ptr<LevelData> level) {
    Game().Object().Destroy();
    Frame();
    world.Create("GameManager").Add<GameManager>().SetLevelData(std::move(level));
    FinishLoadingCityData(*SmallCity({1}));
    Load();
    ValidateSquads();
    for (const auto& person : std::vector(Level().buyableMembers)) Buy(person);
    for (const auto& squad : Level().squads) Assign(std::make_shared<VehicleInstance>("ve_polbike"), squad, true);
    Game().StartDuty();
    for (const auto& member : std::vector(Level().members)) {
      member->AddExperience(5000);
      member->hp = 0;
      TeamMemberInjured(member, 1);
    }
    Game().EndDuty(false);
    Game().StartInManagementDeployment(false);
    for (const auto& mail : Level().mails) mail->Body();
  }
};

TEST_F(DamagedSaves, NullAnywhereIsRefusedOrHarmless) {
  const LogRecord quiet;
  const std::string whole = SaveOfAGameUnderWay();
  std::set<std::string> kinds;
  std::vector<std::string> places, refused;
  FindPlaces(rapidjson::Document().Parse(whole.c_str()), "", "", kinds, places);
  const auto file = GameSaves::GetSavePath("damaged");
  for (const std::string& place : places) {
    SCOPED_TRACE(place);
    engine::WriteFile(file, WithNullAt(whole, place));
    if (const auto level = GameSaves::ReadSave(file); level && Init(level))
      Play(level);
    else
      refused.push_back(place);
  }
  EXPECT_THAT(refused, testing::IsSupersetOf({"/squads/0/members/0/assignedSquad", "/buyableMembers/0/appearance"}));
  EXPECT_THAT(refused, testing::Not(testing::Contains("/squads/0/members")));
}

}  // namespace
}  // namespace corvantis
