#include "ui/cinema/cutscenes.h"

#include "calls/callwindow.h"
#include "engine/animation/sequence.h"
#include "engine/app/drawframe.h"
#include "engine/base/clock.h"
#include "engine/graphics/texture.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout/layouts.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "scenarios/dutystory.h"
#include "services/analytics/analytics.h"
#include "ui/cinema/audience.h"
#include "ui/cinema/commoncutscene.h"
#include "ui/cinema/intermission.h"

namespace corvantis {
namespace {

constexpr int FIRST_ORDER_OVER_THE_GAME = 100;  // menus, the loading screen that is still fading, tooltips

std::shared_ptr<engine::Texture> GameView() {
  std::vector<engine::Canvas*> over = engine::Canvas::All();
  std::erase_if(over, [](const engine::Canvas* canvas) { return canvas->Order() < FIRST_ORDER_OVER_THE_GAME; });
  for (engine::Canvas* canvas : over) canvas->SetHidden(true);
  engine::Picture picture = engine::PhotographScreen();
  for (engine::Canvas* canvas : over) canvas->SetHidden(false);
  if (picture.pixels.empty()) return nullptr;
  return std::make_shared<engine::Texture>(std::move(picture), engine::Texture::Filter::MIPMAPS);
}

}  // namespace

void Cutscenes::InitializeSingleton() {
  GameManager::instance->DutyEnding.Add(this, &Cutscenes::SendFrameRate);
  Screening& wanted = GameManager::instance->story->cutscenes;
  wanted.Requested.Add(this, [this, &wanted](const std::string& name) {
    RunCutscene(
        name, [&wanted] { wanted.End(); }, false);
  });
}

void Cutscenes::RunCutscene(const std::string& name, std::function<void()> afterCutsceneEnd, bool force) {
  if (!MayRun(name, force)) return afterCutsceneEnd ? afterCutsceneEnd() : void();
  StopRoutines();  // of one that was asked for in this same frame
  const auto replaced = std::exchange(afterCutsceneEnd_, std::move(afterCutsceneEnd));
  StartRoutine(Run(name));
  if (replaced) replaced();
}

bool Cutscenes::MayRun(const std::string& name, bool force) const {
  const std::string refusal = "Not running cutscene '" + name + "', because ";
  if (!force && !Audience::WantsFilms())
    engine::Log(refusal + "config");
  else if (isRunning_)
    engine::LogError(refusal + "cutscene '" + runningCutsceneName_ + "' is still running");
  else if (GameManager::instance->callWindow->IsRollingConversation())
    engine::LogError(refusal + "there is rolling call " + GameManager::instance->callWindow->currentConv->id);
  else if (!engine::Sequence::Exists(name))
    engine::LogError("No cutscene with name " + name);
  else
    return true;
  return false;
}

engine::Routine Cutscenes::Run(std::string name) {
  const Intermission intermission;
  do co_await engine::EndOfFrame();
  while (GameManager::instance->story->films.IsRunning());
  const auto gameView = GameView();
  isRunning_ = true;
  runningCutsceneName_ = name;
  const engine::Ref<CommonCutscene> cutscene = engine::Layouts::Current().Build("Cutscene")->Get<CommonCutscene>();
  cutscene->InitCutscene(name, gameView);
  while (cutscene->IsPlaying() && !Intermission::IsEnding()) {
    co_await engine::NextFrame();
    if (const float frame = engine::TheClock().FrameTime(); frame > 0) frameRate_.Add(1 / frame);
  }

  cutscene->Object().SetActive(false);
  cutscene->Object().Destroy();
  isRunning_ = false;
  engine::Log("Command center transition finished");
  if (const auto after = std::exchange(afterCutsceneEnd_, {})) after();
}

void Cutscenes::SendFrameRate() {
  if (const Mean rate = std::exchange(frameRate_, {}); rate.count > 0)
    Analytics::LogEvent({"fps Cutscene", "Cutscene Name", runningCutsceneName_, static_cast<int64_t>(rate.Value())});
}

}  // namespace corvantis
