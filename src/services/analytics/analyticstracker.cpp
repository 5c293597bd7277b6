/*
 * Turns the game's analytics events into web requests. Each event becomes one line of query text
 * in unsent_, and the Send routine waits a second and sends all that has gathered as one body.
 * What still waits when the tracker is destroyed goes out in a last request.
 */
#include "services/analytics/analyticstracker.h"

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "engine/app/application.h"
#include "engine/net/address.h"
#include "engine/net/http.h"
#include "engine/scene/world.h"
#include "services/analytics/analytics.h"
#include "services/version.h"

namespace corvantis {
namespace {

using engine::QueryText;

const std::string& AnalyticsServer() { return Config::instance().devConfig.webService->analyticsServer; }

std::string BundleVersion() {
  const std::string version = Version::Short();
  return (version.empty() ? engine::Application::Current()->Version() : version) + "ad";
}

}  // namespace

void AnalyticsTracker::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  version_ = BundleVersion();
  Analytics::LogEvent.Add(this, [this](const Analytics::Event& event) {
    Track(QueryText({{"event", event.category},
                     {"action", event.action},
                     {"label", event.label},
                     {"value", std::to_string(event.value)}}));
  });
  Analytics::LogTiming.Add(this, [this](const Analytics::Timing& timing) {
    Track(QueryText({{"timing", timing.category},
                     {"name", timing.name},
                     {"label", timing.label},
                     {"value", std::to_string(timing.microseconds)}}));
  });
  Analytics::LogScreen.Add(this, [this](const std::string& name) { Track(QueryText({{"screen", name}})); });
}

void AnalyticsTracker::Track(const std::string& hit) {
  engine::Log("Analytics: " + hit);
  // Without a server the hits are logged but not gathered, so unsent_ doesn't grow.
  if (AnalyticsServer().empty()) return;
  unsent_ += hit + "\n";
  // Only a hit that finds no routine running starts one; the others just join unsent_.
  if (!std::exchange(isSending_, true)) StartRoutine(Send());
}

// What a server doesn't take is lost.
engine::Routine AnalyticsTracker::Send() {
  // Hits that arrive during the wait or the request go out in the next round.
  while (!unsent_.empty()) {
    co_await engine::Seconds(1);
    const engine::HttpResponse answer = co_await engine::FetchLater(TakeUnsent());
    if (!answer.IsOk()) engine::LogWarning("Error during sending analytics: " + answer.error);
  }
  // Nothing suspends between the last look at unsent_ and this, so no hit can slip in between and
  // be left waiting.
  isSending_ = false;
}

engine::HttpRequest AnalyticsTracker::TakeUnsent() {
  // Empties unsent_ as it fills the body, so no hit is sent twice.
  return {.address = WebAddress(AnalyticsServer(), "collect?" + QueryText({{"version", version_}})),
          .body = std::exchange(unsent_, {})};
}

// The window is gone by now, and the program ends when this has.
void AnalyticsTracker::Destroyed() {
  constexpr float SECONDS = 2;
  SceneSingleton::Destroyed();
  if (unsent_.empty()) return;
  engine::HttpRequest request = TakeUnsent();
  // Keeps a server that doesn't answer from holding up the end of the program for long.
  request.connectTimeout = request.timeout = SECONDS;
  // The job has its own copy of the request, since it may run after this function has returned.
  engine::Jobs::Current().Post([request] { engine::Fetch(request); });
}

}  // namespace corvantis
