#include "devtools/autoplay/autoplay.h"

#include <array>
#include <ostream>

#include "calls/callwindow.h"
#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "devtools/autoplay/calltaker.h"
#include "devtools/autoplay/centremanager.h"
#include "devtools/autoplay/chronicle.h"
#include "devtools/autoplay/dutyplayer.h"
#include "devtools/autoplay/dutywatch.h"
#include "devtools/autoplay/purchases.h"
#include "devtools/harness/gameloops.h"
#include "duty/dutyresult.h"
#include "engine/app/application.h"
#include "engine/base/clock.h"
#include "engine/text/format.h"
#include "flow/gameflow.h"
#include "flow/sceneloader.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/saves/gamesaves.h"
#include "level/stats/statistics.h"
#include "story/objectives/genericobjective.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {
namespace {

constexpr float OVERTIME_TO_STEP_IN = 1200;  // for who gives no orders
constexpr double SECONDS_TO_MOVE_HOUSE = 5;  // real ones, in management

GameManager& PlayedGameManager() { return *GameManager::instance; }

int PriceOfDearestVehicle() {
  int highest = 0;
  for (const auto& vehicle : GameContent::instance().GetAllVehicles()) highest = std::max(highest, vehicle->price);
  return highest;
}

// The log also tells as errors that a call has switched off a timer, and what an objective has measured.
bool IsFault(const engine::LogMessage& message) {
  return message.level >= engine::LogLevel::ERROR && !message.text.ends_with(" deactivated") &&
         !message.text.starts_with("BIG FIRE EFF: ");
}

bool DragsOn() { return TimeController::TimeSinceDutyStart() - TimeController::DutyTime() > OVERTIME_TO_STEP_IN; }

}  // namespace

Autoplay::Autoplay(engine::Application& application, AutoplayOptions options, std::ostream& out)
    : application_(application), options_(std::move(options)), out_(out) {
  errors_ = engine::ListenToLog([this](const engine::LogMessage& message) {
    if (IsFault(message) && !firstError_) firstError_ = message.text;
  });
}

Autoplay::Tally Autoplay::Play() {
  StartGame(CentreManager::NewGame(options_));
  EnterGame();
  while (tally_.duties < options_.duties && tally_.end == DutySummaryState::REGULAR) {
    PrepareDuty();
    PlayDuty();
  }
  ReportEnd();
  return tally_;
}

void Autoplay::Frame() {
  application_.Frame();
  if (firstError_) throw std::runtime_error("The log has an error: " + *firstError_);
}

void Autoplay::EnterGame() {
  do Frame();
  while (SceneLoader::instance->IsLoading());
  if (!IsGameRunning()) throw std::runtime_error("The game didn't load.");
  PlayedGameManager().DutySettled.Add(this, [this](const DutyResult& result) {
    tally_.end = result.state;
    tally_.reason = result.reason;
  });
}

void Autoplay::EnterManagement() {
  PlayedGameManager().CloseSummary();
  if (const auto grown = options_.style == PlayStyle::IDLE ? nullptr : CentreManager::AddDistricts()) {
    StartGame(grown);
    EnterGame();
  }
  if (!options_.reloads) return;
  LoadSave(GameSaves::GetSavePath(GameSaves::GetAutosaveFieldName(*PlayedGameManager().levelData)), false);
  EnterGame();
}

void Autoplay::PrepareDuty() {
  if (tally_.duties > 0) EnterManagement();
  Frame();
  // A story may begin the duty by itself.
  if (options_.style == PlayStyle::IDLE || PlayedGameManager().IsOnDuty()) return;
  Purchases::FillSeats();
  if (options_.buys && options_.secondsPerOrder > 0) CentreManager::HireDispatcherForLargeCity();
  if (options_.buys) Purchases::Shop();
  CentreManager::SpreadSquads();
  for (const double end = engine::TheClock().Time() + SECONDS_TO_MOVE_HOUSE; engine::TheClock().Time() < end;) Frame();
}

void Autoplay::PlayDuty() {
  GameManager& game = PlayedGameManager();
  if (options_.style == PlayStyle::DISPATCHERS) CentreManager::GiveAllDistrictsDispatchers();
  if (!game.IsOnDuty() && !ManagementController::Current().StartDutyNow())
    throw std::runtime_error("The duty was refused.");
  const engine::SystemClock stopwatch;
  engine::Subscriber listener;
  int calls = 0;
  game.callWindow->CallStarted.Add(&listener, [&] { ++calls; });
  CallTaker callTaker(*game.callWindow);
  const int pace = options_.secondsPerOrder;
  DutyPlayer player(game, options_.buys, pace == 0);
  std::optional<Chronicle> chronicle;
  if (options_.tells) chronicle.emplace(game, out_);
  DutyWatch watch(game, options_.style != PlayStyle::IDLE);
  for (float nextLook = 0; game.IsOnDuty(); Frame()) {
    if (options_.style != PlayStyle::IDLE) callTaker.AnswerCalls();
    if (!game.callWindow->AnyCallIsPlaying()) KeepSpeed();
    if (TimeController::TimeSinceDutyStart() < nextLook) continue;
    nextLook += pace > 0 ? static_cast<float>(pace) : DutyPlayer::SECONDS_BETWEEN_LOOKS;
    watch.Check();
    repetition_.Look(game.incidentList);
    if (options_.style != PlayStyle::IDLE) player.ReportCalls();
    if (GivesOrders()) player.SendSquads();
  }
  Report(calls, stopwatch.Precise());
}

// Whoever has left all to dispatchers steps in once a duty drags on.
bool Autoplay::GivesOrders() const {
  return options_.style == PlayStyle::PLAYER || (options_.style == PlayStyle::DISPATCHERS && DragsOn());
}

void Autoplay::KeepSpeed() const {
  using T = TimeController;
  constexpr std::array BUTTONS = {T::PauseGame, T::SetTimeSpeed1, T::SetTimeSpeed2, T::SetTimeSpeed3, T::SetTimeSpeed4};
  if (T::CurrentTimeSpeed() != options_.speed) BUTTONS.at(static_cast<size_t>(options_.speed))();
}

void Autoplay::Report(int calls, double seconds) {
  const GameManager& game = PlayedGameManager();
  const Statistics& duty = *game.levelData->dutiesStatistics.back();
  const int resolved = duty.NumberOfIncidentsResolved(), failed = duty.NumberOfIncidentsUnresolved();
  ++tally_.duties, tally_.resolved += resolved, tally_.failed += failed, tally_.calls += calls;
  repetition_.AddDuty(duty.incidentsRemovedFromMap);
  out_ << engine::Format(
              "duty {0,2}: {1,2} resolved, {2,2} failed, {3} calls, reputation {4,4:0}, efficiency {5,3:0} %, ",
              game.levelData->dutyNumber, resolved, failed, calls, duty.opinion, duty.OverallEfficiency() * 100)
       << engine::Format("money {0,7}, {1,2} squads, {2,2} districts, {3:0} game seconds in {4:0.0} s",
                         game.levelData->money, game.levelData->squads.size(), game.cityArea->districts.size(),
                         TimeController::TimeSinceDutyStart(), seconds)
       << std::endl;
}

void Autoplay::ReportEnd() {
  for (const auto& objective : PlayedGameManager().levelData->allObjectives)
    if (objective->completionState == ObjectiveCompletionState::FAILED)
      out_ << engine::Format("failed {0}: {1} for {2}\n", objective->id, objective->currentValue,
                             objective->targetValue);
  const char* end = tally_.end == DutySummaryState::GAMEOVER   ? "is lost"
                    : tally_.end == DutySummaryState::CONGRATS ? "is won"
                                                               : "goes on";
  out_ << engine::Format("after {0} duties the game {1}: {2} resolved, {3} failed, {4} calls. ", tally_.duties, end,
                         tally_.resolved, tally_.failed, tally_.calls)
       << engine::Format("Of the random incidents {0:0.0} % were of a type that had come in the same duty, ",
                         repetition_.OfTypes())
       << engine::Format("{0:0.0} % at an address of the last three duties. ", repetition_.OfAddresses())
       << engine::Format("{0} incidents came while another of their type was open. ", repetition_.Twins())
       << engine::Format("The dearest vehicle costs {0}. {1}\n", PriceOfDearestVehicle(), tally_.reason);
}

}  // namespace corvantis
