#include "support/httpserver.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <sstream>
#include <stdexcept>
#include <string_view>

namespace {

constexpr std::string_view END_OF_HEADERS = "\r\n\r\n";

// False once the other side is gone.
bool ReadMore(int connection, std::string& text) {
  char block[4096];
  const ssize_t got = recv(connection, block, sizeof block, 0);
  if (got > 0) text.append(block, got);
  return got > 0;
}

size_t BodyLength(const std::string& headers) {
  const size_t at = headers.find("Content-Length: ");
  return at == std::string::npos ? 0 : std::strtoul(headers.c_str() + at + 16, nullptr, 10);
}

void Send(int connection, std::string_view text) {
  while (!text.empty()) {
    const ssize_t sent = send(connection, text.data(), text.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;
    text.remove_prefix(sent);
  }
}

std::string Head(const HttpServer::Reply& reply) {
  return "HTTP/1.1 " + std::to_string(reply.status) + " -\r\nContent-Length: " + std::to_string(reply.body.size()) +
         "\r\nConnection: close\r\n" + reply.headers + "\r\n";
}

}  // namespace

HttpServer::HttpServer(Handler handler) : handler_(std::move(handler)) {
  setenv("no_proxy", "127.0.0.1", 1);  // whatever this machine is set to
  listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* const place = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener_, place, size) != 0 || listen(listener_, SOMAXCONN) != 0 ||
      getsockname(listener_, place, &size) != 0)
    throw std::runtime_error("the test server can't listen");
  port_ = ntohs(address.sin_port);
  accepting_ = std::thread([this] { Accept(); });
}

HttpServer::~HttpServer() {
  shutdown(listener_, SHUT_RDWR);
  accepting_.join();
  {
    const std::lock_guard lock(mutex_);
    for (const int connection : connections_) shutdown(connection, SHUT_RDWR);
  }
  for (std::thread& thread : serving_) thread.join();
  for (const int connection : connections_) close(connection);
  close(listener_);
}

std::vector<HttpServer::Request> HttpServer::Requests() const {
  const std::lock_guard lock(mutex_);
  return requests_;
}

void HttpServer::WaitForRequests(size_t count) const {
  std::unique_lock lock(mutex_);
  asked_.wait(lock, [&] { return requests_.size() >= count; });
}

void HttpServer::Accept() {
  while (true) {
    const int connection = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
    if (connection < 0) return;
    const std::lock_guard lock(mutex_);
    connections_.push_back(connection);
    serving_.emplace_back([=, this] { Serve(connection); });
  }
}

void HttpServer::Serve(int connection) {
  Answer(connection);
  shutdown(connection, SHUT_RDWR);
}

void HttpServer::Answer(int connection) {
  std::string text;
  size_t end;
  while ((end = text.find(END_OF_HEADERS)) == std::string::npos)
    if (!ReadMore(connection, text)) return;
  const size_t lineEnd = text.find("\r\n") + 2;
  Request request;
  std::istringstream(text) >> request.method >> request.target;
  request.headers = text.substr(lineEnd, end + 2 - lineEnd);
  request.body = text.substr(end + END_OF_HEADERS.size());
  while (request.body.size() < BodyLength(request.headers))
    if (!ReadMore(connection, request.body)) return;

  Reply reply;
  {
    const std::lock_guard lock(mutex_);
    requests_.push_back(request);
    asked_.notify_all();
    reply = handler_(request);
  }
  switch (reply.fault) {
    case Fault::HANG:
      while (ReadMore(connection, text)) continue;
      return;
    case Fault::BREAK_OFF:
      return Send(connection, Head(reply) + reply.body.substr(0, reply.body.size() / 2));
    case Fault::NONSENSE:
      return Send(connection, reply.body);
    case Fault::NONE:
      return Send(connection, Head(reply) + reply.body);
  }
}
