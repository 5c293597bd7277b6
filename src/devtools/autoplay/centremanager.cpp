#include "devtools/autoplay/centremanager.h"

#include <algorithm>
#include <numeric>

#include "city/choice/districtchoice.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "core/geo/coordinates.h"
#include "devtools/autoplay/autoplayoptions.h"
#include "duty/districtfigures.h"
#include "duty/takedistricts.h"
#include "engine/files/names.h"
#include "flow/start/startnewcampaign.h"
#include "flow/start/startonnewcityarea.h"
#include "flow/start/startscenario.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "map/roads/navconnection.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "ui/state/managementcontroller.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"

namespace corvantis::CentreManager {
namespace {

using LevelDataHelper::Level;

constexpr size_t LARGE_CITY = 14;  // districts

std::vector<size_t> ByDistance(const DistrictChoice& choice, size_t from) {
  const auto placeOf = [&](size_t district) {
    return GeoCoordinates{choice.District(district).lat, choice.District(district).lon};
  };
  std::vector<size_t> districts(choice.Count());
  std::iota(districts.begin(), districts.end(), 0);
  std::ranges::stable_sort(districts, {},
                           [&](size_t district) { return DistanceTo(placeOf(from), placeOf(district)); });
  return districts;
}

// Where the next districts are close, so that drives are short.
size_t MostCompactBeginning(const DistrictChoice& choice) {
  constexpr size_t FIRST_DISTRICTS = 3;
  const auto reach = [&](size_t district) {
    const size_t last = ByDistance(choice, district)[std::min(FIRST_DISTRICTS, choice.Count()) - 1];
    return DistanceTo({choice.District(district).lat, choice.District(district).lon},
                      {choice.District(last).lat, choice.District(last).lon});
  };
  return std::ranges::min(ByDistance(choice, 0), {}, reach);
}

// Whether any was added.
bool ChooseWhatThePointsBuy(DistrictChoice& choice) {
  const size_t before = choice.Chosen().size();
  const size_t first = choice.Chosen().empty() ? MostCompactBeginning(choice) : choice.Chosen().front();
  const std::vector<size_t> districts = ByDistance(choice, first);
  for (size_t round = 0; round < choice.Count(); ++round)
    for (const size_t district : districts)
      if (choice.StateOf(district) == DistrictTagState::Enabled) choice.Click(district);
  return choice.Chosen().size() > before;
}

std::shared_ptr<StartGameStrategy> NewScenarioGame(const AutoplayOptions& options) {
  ScenarioData scenario = ScenarioData::Read(engine::PathBelow(ScenarioData::Directory(), options.scenario));
  scenario.dificulty = std::min(options.difficulty, Dificulty::HARD);
  DistrictChoice choice(scenario.districtsData, {.isGiven = true});
  choice.GiveStage(static_cast<int>(*scenario.dificulty));
  return std::make_shared<StartScenario>(scenario, choice.StartingData());
}

}  // namespace

std::shared_ptr<StartGameStrategy> NewGame(const AutoplayOptions& options) {
  if (!options.scenario.empty()) return NewScenarioGame(options);
  const auto city = BuiltinCities::ReadDistricts(options.city);
  const int points = Config::instance().devConfig.careerConfig->MilestoneOf(CareerStage::JUNIOR)->initialCareerPoints;
  DistrictChoice choice(city, {.points = points, .isGiven = options.isCampaign});
  if (options.isCampaign) {
    choice.GiveStage(0);
    const auto strategy = std::make_shared<StartNewCampaign>(options.city, choice.StartingData(), city);
    strategy->choices.DifficultySelected = options.difficulty;
    return strategy;
  }
  ChooseWhatThePointsBuy(choice);
  const auto strategy = std::make_shared<StartOnNewCityArea>(choice.StartingData(), city, CareerStage::JUNIOR);
  strategy->choices.DifficultySelected = options.difficulty;
  strategy->neighbourCosts = choice.NeighbourCosts();
  return strategy;
}

std::shared_ptr<LevelData> AddDistricts() {
  const LevelData& level = Level();
  const bool isCampaign = level.campaignData.isCampaignPlay;
  if (isCampaign ? !level.readyToPromotion : !ManagementController::CanAddDistrict(level)) return nullptr;
  DistrictChoice choice(level.neighboursData, {.points = level.careerPoints, .isGiven = isCampaign});
  std::vector<int64_t> owned;
  for (const auto& district : level.districtsData->areas) owned.push_back(district->id);
  choice.Give(owned);
  if (isCampaign) choice.GiveStage(level.stage - 1);
  if (!isCampaign && !ChooseWhatThePointsBuy(choice)) return nullptr;
  return TakeDistricts(*choice.StartingData(), choice.CostInCareerPoints());
}

void SpreadSquads() {
  const GameManager& game = *GameManager::instance;
  for (const ObjectType service : {ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE}) {
    std::vector<Unit*> spare;
    for (const auto& district : game.cityArea->districts)
      for (bool isFirst = true; Unit * unit : district->Units())
        if (unit->SquadType() == service && !std::exchange(isFirst, false)) spare.push_back(unit);
    for (const auto& district : game.cityArea->districts)
      if (GetNumberOfUnits(*district, service) == 0 && !spare.empty())
        if (const auto road = district->poi->GetClosestRoad(district->shape.CenterPoint())) {
          game.unitOrders->MoveUnit(*spare.back(), road->GetPoint(), true);
          spare.pop_back();
        }
  }
}

void HireDispatcherForLargeCity() {
  const size_t districts = GameManager::instance->cityArea->districts.size();
  if (districts < LARGE_CITY || !Level().progressData->dispatchersUnlocked) return;
  const auto isDispatcher = [](const auto& person) { return person->type == ObjectType::DISPATCHER; };
  const auto offer = std::ranges::find_if(Level().buyableMembers, isDispatcher);
  const bool canHire = offer != Level().buyableMembers.end() && LevelDataHelper::CanBuy((*offer)->price);
  if (Level().dispatchers.empty() && canHire) LevelDataHelper::Buy(*offer);
  if (!Level().dispatchers.empty()) GiveAllDistrictsDispatchers();
}

// One for all: he sends only the squads of his own districts, and several would each be slower.
void GiveAllDistrictsDispatchers() {
  auto& dispatchers = Level().dispatchers;
  if (dispatchers.empty()) dispatchers.push_back(Dispatcher::RandomDispatcher());
  for (const auto& district : GameManager::instance->cityArea->districts) dispatchers.front()->AssignToArea(*district);
}

}  // namespace corvantis::CentreManager
