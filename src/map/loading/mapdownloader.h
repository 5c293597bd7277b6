#pragma once
#include <deque>
#include <filesystem>
#include <memory>
#include <string>

#include "core/geo/geotiling.h"
#include "core/update/routineresponse.h"
#include "engine/base/chance.h"
#include "map/web/webservicemanager.h"

namespace corvantis {

// Fetches tiles of one kind from the game's servers, a few at a time, and keeps them in the player's folder.
class MapDownloader {
 public:
  static constexpr int MAX_TRIES = 4;  // each over all servers

  MapDownloader();
  virtual ~MapDownloader() = default;

  // Leaves bytes that passed the check, or none where the tile can't be had. Not to be stepped once the downloader is
  // gone.
  engine::Routine DownloadDataQueued(GeoTile tile, RoutineResponse<std::string> bytes);
  virtual std::filesystem::path CacheFile(const GeoTile& tile) const = 0;  // empty: it isn't kept

 protected:
  virtual std::string GetRequestParams(const GeoTile& tile) const = 0;
  virtual std::string GetRequestDir(const GeoTile& tile) const = 0;
  // What a server sends counts only if it passes this; otherwise the next one is asked.
  virtual WebServiceManager::Check ContentCheck() const = 0;
  virtual int MaxConcurrentRequests() const = 0;
  // Whether a tile that has failed goes behind those that wait.
  virtual bool QueuesAnew() const { return false; }

 private:
  // A place in the line, for as long as it is held.
  using Ticket = std::shared_ptr<const void>;
  Ticket JoinLine();
  bool IsTurnOf(const Ticket& ticket);
  void CountAnswer(bool hasAnswered);
  float CalculateBackoff(int errors);
  void CacheResponse(const GeoTile& tile, std::string bytes) const;

  WebServiceManager webServiceManager_;
  std::deque<std::weak_ptr<const void>> line_;  // those at its head are running
  int unanswered_ = 0;                          // requests in a row
  int outages_ = 0;                             // each gives up all tiles that wait
  engine::SeededRandom random_;                 // of its own: a bad connection must not change the game's draws
};

}  // namespace corvantis
