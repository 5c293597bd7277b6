// Asking servers over HTTP; files answer the same way.
#pragma once
#include <optional>
#include <stop_token>
#include <string>
#include <utility>
#include <vector>

#include "engine/jobs/onworker.h"

namespace engine {

struct HttpRequest {
  std::string address;  // http, https or file, or the path of a file from "/" on
  std::vector<std::pair<std::string, std::string>> headers;
  std::optional<std::string> body;  // sent by POST; without one it is a GET
  float connectTimeout = 10;        // seconds
  float timeout = 60;               // seconds for the whole; 0: none
  size_t maxBytes = 256 << 20;      // a longer answer is a failure
};

struct HttpResponse {
  std::string address;  // the one asked for
  int status = 0;       // 0: no whole answer came
  std::string body;
  std::string error;  // what went wrong, also for a status of 400 and above; else empty

  bool IsOk() const { return error.empty(); }
};

// Waits for the answer: for workers, and for files where a frame may wait.
HttpResponse Fetch(const HttpRequest& request, std::stop_token stop = {});

// Asks on a worker, for routines: const HttpResponse answer = co_await FetchLater({.address = …});
inline auto FetchLater(HttpRequest request) {
  return OnWorker([request = std::move(request)](std::stop_token stop) { return Fetch(request, std::move(stop)); },
                  JobKind::WAITING);
}

}  // namespace engine
