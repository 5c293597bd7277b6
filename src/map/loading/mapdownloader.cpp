/*
 * Downloads tiles as routines that wait in one line, of which only those at the head may send
 * requests. A routine holds its place by a ticket whose weak twin is in the line, so ending the
 * routine in any way frees the place for the next. Requests without an answer are counted across
 * all tiles, and too many in a row make the waiting ones give up together.
 */
#include "map/loading/mapdownloader.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/files/file.h"

namespace corvantis {

MapDownloader::MapDownloader() : random_(static_cast<uint64_t>(engine::TheClock().Now().time_since_epoch().count())) {}

engine::Routine MapDownloader::DownloadDataQueued(GeoTile tile, RoutineResponse<std::string> bytes) {
  if (!webServiceManager_.HasServers()) co_return;
  const int outagesBefore = outages_;
  Ticket ticket = JoinLine();
  WebServiceManager::Response response;
  for (int errors = 0; errors < MAX_TRIES && !response.IsOk(); ++errors) {
    // The old ticket expires as it is replaced; without this, the tile keeps its slot during the
    // backoff.
    if (errors > 0 && QueuesAnew()) ticket = JoinLine();
    while (!IsTurnOf(ticket)) co_await engine::NextFrame();
    if (errors > 0) co_await engine::Seconds(CalculateBackoff(errors));
    // Or every tile in the line would sit out the same time-outs.
    if (outages_ != outagesBefore) co_return;
    response = co_await webServiceManager_.CustomRequest(GetRequestParams(tile), GetRequestDir(tile), ContentCheck());
    CountAnswer(response.request.status != 0);
  }
  if (!response.IsOk()) {
    engine::LogWarning("Could not download " + tile.ToString() + ": " + response.request.error);
    co_return;
  }
  bytes.responseObject = response.request.body;
  // The asker's copy is made first, as this moves the body away.
  CacheResponse(tile, std::move(response.request.body));
}

void MapDownloader::CountAnswer(bool hasAnswered) {
  unanswered_ = hasAnswered ? 0 : unanswered_ + 1;
  // With two requests at a time, the eighth in a row without an answer makes an outage.
  if (unanswered_ < MAX_TRIES * std::max(1, MaxConcurrentRequests())) return;
  unanswered_ = 0;
  ++outages_;
}

MapDownloader::Ticket MapDownloader::JoinLine() {
  Ticket ticket = std::make_shared<bool>();
  line_.push_back(ticket);
  return ticket;
}

bool MapDownloader::IsTurnOf(const Ticket& ticket) {
  auto place = line_.begin();
  // The caller's own ticket is still in the line, so the walk stops there before it can pass the
  // end.
  for (int free = std::max(1, MaxConcurrentRequests()); free > 0; --free, ++place) {
    while (place->expired()) place = line_.erase(place);
    if (place->lock() == ticket) return true;
  }
  return false;
}

// In seconds.
float MapDownloader::CalculateBackoff(int errors) {
  // Before the random factor, about 0.28 after one error, 0.87 after two and 2.15 after three.
  return random_.Value() * std::pow(static_cast<float>(errors) + 2.5f, 4.5f) / 1000;
}

void MapDownloader::CacheResponse(const GeoTile& tile, std::string bytes) const {
  const std::filesystem::path file = CacheFile(tile);
  if (!file.empty()) engine::Jobs::Current().Post([file, bytes = std::move(bytes)] { engine::WriteFile(file, bytes); });
}

}  // namespace corvantis
