/*
 * Loads scenarios from their folders and finds their texts. GetScenarios goes through a directory
 * and has Read turn each folder into a ScenarioData with its districts. The helpers report bad
 * files by throwing, and GetScenarios catches that folder by folder, so a damaged one doesn't cost
 * the others. Texts are looked up by the scenario's id when they are asked for.
 */
#include "scenarios/scenariodata.h"

#include <algorithm>

#include "calendar/dutydateutil.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/serialization/serializer.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/text/format.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

template <class T>
std::shared_ptr<T> ReadScenarioFile(const std::filesystem::path& file) {
  auto content = Serializer::LoadObjectGraph<T>(file);
  // Turned into an exception here, so that callers can use the result without testing for null.
  if (!content) throw std::invalid_argument(file.filename().string() + " holds nothing");
  return content;
}

std::shared_ptr<DistrictsData> DistrictsOf(const ScenarioData& scenario) {
  auto districts = ReadScenarioFile<DistrictsData>(scenario.scenarioDirectoryPath / "districts.json");
  // A file without areas brings only its stages. The map then comes from the installed city, and
  // the file's stages replace those of that city.
  if (districts->areas.empty()) {
    const auto installed = BuiltinCities::ReadDistricts(scenario.city);
    installed->stagesDistricts = districts->stagesDistricts;
    districts = installed;
  }
  // Comes after the merge, so that the stages are checked together with the areas they will be
  // used with.
  districts->Check();
  return districts;
}

std::string ScenarioTextKey(std::string_view id, std::string_view part) {
  return engine::Format("text.descriptions.{0}.{1}", id, part);
}

}  // namespace

void ScenarioData::Describe(engine::Members<ScenarioData>& m) {
  using S = ScenarioData;
  m("id", &S::id)("month", &S::month)("year", &S::year)("iso", &S::iso)("city", &S::city);
  m("icon", &S::icon)("color", &S::color)("dontOverrideUnitNames", &S::dontOverrideUnitNames);
}

std::filesystem::path ScenarioData::Directory() {
  return engine::PathBelow(engine::GameFolders().data,
                           Config::instance().devConfig.storyModulesConfig->scenariosDirectory);
}

ScenarioData ScenarioData::Read(const std::filesystem::path& folder) {
  // The file is named after its folder: a folder "flood" must hold "flood.json".
  ScenarioData scenario = *ReadScenarioFile<ScenarioData>(folder / (folder.filename().string() + ".json"));
  if (scenario.month < 1 || scenario.month > 12) throw std::invalid_argument("its month isn't from 1 to 12");
  // Must be set before DistrictsOf, which builds its file path from it.
  scenario.scenarioDirectoryPath = folder;
  scenario.districtsData = DistrictsOf(scenario);
  return scenario;
}

std::vector<ScenarioData> ScenarioData::GetScenarios(const std::filesystem::path& directory) {
  std::vector<ScenarioData> scenarios;
  // The overload with an error code doesn't throw, so a missing directory simply gives an empty
  // list.
  if (std::error_code none; !std::filesystem::is_directory(directory, none)) return scenarios;
  for (const auto& folder : engine::ListFolders(directory)) try {
      scenarios.push_back(Read(folder));
    } catch (const std::exception& failure) {
      engine::LogError(engine::Format("Fail read Scenario ={0}: {1}", folder.filename().string(), failure.what()));
    }
  // The year is compared before the month: 12/1999 comes before 1/2001. Scenarios of the same
  // month keep the order of their folders.
  std::ranges::stable_sort(scenarios, {}, [](const ScenarioData& one) { return std::pair(one.year, one.month); });
  return scenarios;
}

std::string ScenarioData::TitleScenario(std::string_view id) {
  std::string title;
  LXManager::TryGet(ScenarioTextKey(id, "title_mobile"), title);
  // An absent and an empty mobile title are treated alike: both fall back to the full one.
  return title.empty() ? LXManager::Get(ScenarioTextKey(id, "title")) : title;
}

std::string ScenarioData::TextOf(std::string_view part) const { return LXManager::Get(ScenarioTextKey(id, part)); }

std::string ScenarioData::PlaceAndDate() const {
  return engine::Format("{0} · {1} {2}", TextOf("region"), DutyDateUtil::FormatMonthLong(month), year);
}

}  // namespace corvantis
