#include "ui/ingame/incident/callstars.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/audio/buttonassignment.h"
#include "core/device/deviceid.h"
#include "core/text/rot13.h"
#include "engine/app/application.h"
#include "engine/net/address.h"
#include "engine/net/http.h"
#include "engine/ui/controls/toggle.h"
#include "game/gamemanager.h"
#include "services/analytics/analytics.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr size_t MOST_STARS = 5;

engine::Routine SendRating(std::string callId, int stars) {
  const std::string& server = Config::instance().devConfig.webService->viewStarsOnEndCallwwwRequestAdres;
  const std::string session = Rot13::Transform(DeviceId(*engine::Application::Current()->preferences));
  engine::HttpRequest request;
  request.address = WebAddress(server) + "?" +
                    engine::QueryText({{"rate", std::to_string(stars)}, {"call", callId}, {"session", session}});
  const engine::HttpResponse answer = co_await engine::FetchLater(request);
  engine::Log(answer.IsOk() ? "ok Send rating call" : "Network error send call stars Rating " + answer.error);
}

}  // namespace

void CallStars::Describe(engine::Members<CallStars>& m) {
  m.Base<Component>()("starTemplate", &CallStars::starTemplate_);
}
REGISTER_TYPE(CallStars);

void CallStars::TurnOnIfNeed(const std::string& callId) {
  const Config& config = Config::instance();
  if (config.devConfig.webService->viewStarsOnEndCallwwwRequestAdres.empty()) return;
  if (!config.devConfig.viewStarsOnEndCall || std::ranges::count(config.playerConfig.idCallsRatingStars, callId))
    return;
  callId_ = callId;
  Object().SetActive(true);
  Select(0);
}

void CallStars::Select(int stars) {
  starsSelect_ = stars;
  int number = 0;
  for (engine::SceneObject* star : Repeat(*starTemplate_, MOST_STARS)) {
    engine::Toggle& toggle = *star->Get<engine::Toggle>();
    toggle.SetOn(++number <= stars, engine::Tell::NOBODY);
    if (stars == 0) ButtonAssignment::Assign(toggle, [this, number] { Select(number); });
  }
}

void CallStars::TurnOff() {
  Object().SetActive(false);
  const int stars = std::exchange(starsSelect_, 0);
  if (stars == 0) return;
  Config::instance().playerConfig.idCallsRatingStars.push_back(callId_);
  Config::instance().SavePlayerConfig();
  Analytics::LogEvent({"RateCall", callId_, "stars", stars});
  GameManager::instance->StartRoutine(SendRating(callId_, stars));
}

}  // namespace corvantis
