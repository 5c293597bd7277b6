// A web server for tests, on loopback and a port that the system picks. It can misbehave.
#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class HttpServer {
 public:
  struct Request {
    std::string method;
    std::string target;   // "/path?query"
    std::string headers;  // as they came, each ended by "\r\n"
    std::string body;
  };
  enum class Fault {
    NONE,
    HANG,       // never answers
    BREAK_OFF,  // ends the connection after half of the body
    NONSENSE,   // sends the body alone, without a status or headers
  };
  struct Reply {
    int status = 200;
    std::string body;
    std::string headers;  // like those of a request
    Fault fault = Fault::NONE;
  };
  // Called on the server's threads, one request at a time.
  using Handler = std::function<Reply(const Request&)>;

  explicit HttpServer(Handler handler);
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;
  HttpServer& operator=(const HttpServer&) = delete;

  std::string Host() const { return "127.0.0.1:" + std::to_string(port_); }
  std::string Address(const std::string& target = "/") const { return "http://" + Host() + target; }

  // What was asked so far, also what is not answered yet.
  std::vector<Request> Requests() const;
  void WaitForRequests(size_t count) const;

 private:
  void Accept();
  void Serve(int connection);
  void Answer(int connection);

  const Handler handler_;
  int listener_ = -1;
  int port_ = 0;
  mutable std::mutex mutex_;
  mutable std::condition_variable asked_;
  std::vector<Request> requests_;
  std::vector<int> connections_;
  std::vector<std::thread> serving_;
  std::thread accepting_;
};
