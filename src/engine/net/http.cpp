/*
 * Runs one request on the calling thread, through that thread's own multi handle, so that a stop
 * can wake it from its wait. Fetch builds a Transfer, whose constructor sets the options, and Run
 * drives it until it ends or is stopped. Receive gathers the body on the way, and Answer makes the
 * response from the result. An address or header that is refused throws in the constructor, and
 * Fetch turns that into a response with an error.
 */
#include "engine/net/http.h"

#include <curl/curl.h>

#include <memory>
#include <stdexcept>

#include "engine/net/address.h"

namespace engine {
namespace {

constexpr long MAX_REDIRECTS = 10;
constexpr int LONGEST_POLL = 1000;  // milliseconds
constexpr int FOUND = 200;

// Each thread keeps its connections open between requests.
CURLM* Connections() {
  // Initialized once, even when several threads come here first together. A failure is kept and
  // thrown at each call.
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (started != CURLE_OK) throw std::runtime_error(curl_easy_strerror(started));
  thread_local const std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> connections(curl_multi_init(), curl_multi_cleanup);
  return connections.get();
}

// One request on its way, as the library sees it.
class Transfer {
 public:
  explicit Transfer(const HttpRequest& request) : request_(request) {
    const std::string address =
        request.address.starts_with('/') ? FileAddress(request.address) : CleanAddress(request.address);
    Set(CURLOPT_URL, address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    // A server must not send us on to a local file.
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, MAX_REDIRECTS);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectTimeout * 1000));
    Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // a name server that hangs must not hold up whoever stops the request
    Set(CURLOPT_ERRORBUFFER, error_);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    Set(CURLOPT_WRITEDATA, this);
    if (request.body) {
      Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
      // The library doesn't copy the body, so the request must live until Run returns.
      Set(CURLOPT_POSTFIELDS, request.body->data());
    }
    for (const auto& [name, value] : request.headers) AddHeader(name + ": " + value);
    Set(CURLOPT_HTTPHEADER, headers_.get());
  }

  HttpResponse Run(const std::stop_token& stop) {
    // Runs on the thread that asks for the stop; curl_multi_wakeup may be called from there. A
    // wakeup that comes before the poll isn't lost: the next poll returns at once.
    const std::stop_callback wake(stop, [this] { curl_multi_wakeup(connections_); });
    curl_multi_add_handle(connections_, easy_.get());
    int running = 1;
    while (running && !stop.stop_requested()) {
      curl_multi_perform(connections_, &running);
      if (running) curl_multi_poll(connections_, nullptr, 0, LONGEST_POLL, nullptr);
    }
    int left;
    const CURLMsg* end = curl_multi_info_read(connections_, &left);
    // There is no message when a stop ended the loop first.
    const CURLcode result = end ? end->data.result : CURLE_ABORTED_BY_CALLBACK;
    // The multi handle outlives this request, so it must let go of the easy handle before that is
    // cleaned up.
    curl_multi_remove_handle(connections_, easy_.get());
    return Answer(result);
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(easy_.get(), option, value);
  }

  void AddHeader(const std::string& line) {
    // Only the name: the value may be a secret.
    if (line.find_first_of("\r\n") != std::string::npos)
      throw std::invalid_argument("not a header: " + line.substr(0, line.find(':')));
    headers_.reset(curl_slist_append(headers_.release(), line.c_str()));
  }

  static size_t Receive(const char* bytes, size_t, size_t count, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    // With maxBytes 10 and 8 held, 3 more exceed the 2 left and the transfer fails. The body never
    // grows past maxBytes, so the subtraction can't wrap around.
    if (count > self.request_.maxBytes - self.body_.size()) return CURL_WRITEFUNC_ERROR;
    self.body_.append(bytes, count);
    return count;
  }

  HttpResponse Answer(CURLcode result) {
    HttpResponse response{.address = request_.address};
    // Half an answer is none, though its status was fine.
    if (result != CURLE_OK) {
      // The buffer has the details where the library wrote some; a stop, for one, has only the
      // general text.
      response.error = *error_ ? error_ : curl_easy_strerror(result);
      return response;
    }
    long status = 0;
    curl_easy_getinfo(easy_.get(), CURLINFO_RESPONSE_CODE, &status);
    response.status = status ? static_cast<int>(status) : FOUND;  // files have none
    response.body = std::move(body_);
    if (response.status >= 400) response.error = "HTTP status " + std::to_string(response.status);
    return response;
  }

  const HttpRequest& request_;
  CURLM* const connections_ = Connections();
  std::unique_ptr<CURL, void (*)(CURL*)> easy_{curl_easy_init(), curl_easy_cleanup};
  std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers_{nullptr, curl_slist_free_all};
  char error_[CURL_ERROR_SIZE] = "";
  std::string body_;
};

}  // namespace

HttpResponse Fetch(const HttpRequest& request, std::stop_token stop) try {
  return Transfer(request).Run(stop);
} catch (const std::invalid_argument& failure) {
  return {.address = request.address, .error = failure.what()};
}

}  // namespace engine
