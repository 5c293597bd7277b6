#include "ui/menus/setup/districtsviewscenariopanel.h"

#include "core/audio/buttonassignment.h"
#include "engine/text/format.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/icon.h"
#include "flow/gameflow.h"
#include "flow/start/startscenario.h"
#include "level/saves/gamesaves.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"
#include "story/scenariodifficulty.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/menus/setup/leveldificultywindow.h"
#include "ui/menus/setup/replaceautosave.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr Dificulty SCENARIO_DIFFICULTIES[] = {Dificulty::EASY, Dificulty::NORMAL, Dificulty::HARD};

}  // namespace

void DistrictsViewScenarioPanel::Describe(engine::Members<DistrictsViewScenarioPanel>& m) {
  using P = DistrictsViewScenarioPanel;
  m.Base<PlayMenuPanel>()("difficulties", &P::difficulties_)("choice", &P::choice_);
}
REGISTER_TYPE(DistrictsViewScenarioPanel);

bool DistrictsViewScenarioPanel::Activate(ScenarioData data) {
  data_ = std::move(data);
  data_.dificulty.reset();
  view_ = Object().Get<DistrictsViewPanel>();
  if (!view_->Activate(data_.districtsData, {.isGiven = true})) return false;
  view_->SetHeading(ScenarioData::TitleScenario(data_.id), data_.TextOf("objective"));
  view_->SetStartButton("text.descriptions.START", [this] { AfterControlsAreChosen([this] { AskAndStart(); }); });
  view_->SetSecondButton("");
  ShowDifficulties();
  return true;
}

void DistrictsViewScenarioPanel::Back() {
  view_->Deactivate();
  PlayMenuPanel::Back();
}

void DistrictsViewScenarioPanel::ShowDifficulties() {
  SetText(*difficulties_, "scenarioTitle", ScenarioData::TitleScenario(data_.id));
  SetText(*difficulties_, "placeAndDate", data_.PlaceAndDate());
  SetText(*difficulties_, "desc", data_.TextOf("desc"));
  Repeat(*choice_, SCENARIO_DIFFICULTIES,
         [this](engine::SceneObject& row, Dificulty one) { FillDifficulty(row, one); });
  ButtonAssignment::Assign(Part<engine::Button>(*difficulties_, "cancelBtn"), [this] {
    difficulties_->SetActive(false);
    if (!data_.dificulty) Back();
  });
  difficulties_->SetActive(true);
}

void DistrictsViewScenarioPanel::FillDifficulty(engine::SceneObject& row, Dificulty dificulty) {
  LevelDificultyWindow::FillLabel(row, dificulty, data_.dificulty == dificulty,
                                  [this, dificulty] { ChooseDifficulty(dificulty); });
  auto& trophy = Part<engine::Icon>(row, "emblem");
  trophy.SetName("trophy");
  trophy.SetColor(StyleColor(ScenarioDifficulty::Of(dificulty).medal));
  SetText(row, "description", data_.TextOf(ScenarioDifficulty::Of(dificulty).name));
}

void DistrictsViewScenarioPanel::ChooseDifficulty(Dificulty dificulty) {
  data_.dificulty = dificulty;
  difficulties_->SetActive(false);
  view_->Choice().Clear();
  view_->GiveStage(static_cast<int>(dificulty));
  view_->SetSecondButton(engine::Format("text.menu.difficulty.{0}", engine::NameOf(dificulty)), "tune",
                         [this] { ShowDifficulties(); });
}

// All scenarios share one autosave.
void DistrictsViewScenarioPanel::AskAndStart() {
  ReplaceAutosave(GameSaves::GetSavePath(GameSaves::SCENARIO_AUTOSAVE), [this] { Start(); });
}

void DistrictsViewScenarioPanel::Start() const {
  const std::shared_ptr<DistrictsData> districts = view_->Choice().StartingData();
  districts->name = ScenarioData::TitleScenario(data_.id);
  Analytics::LogEvent({"Chosen city", data_.districtsData->name});
  StartGame(std::make_shared<StartScenario>(data_, districts));
}

}  // namespace corvantis
