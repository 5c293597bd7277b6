/*
 * Checks Fetch and FetchLater against a small local server that can also misbehave on purpose. A
 * test gives the server a function that turns requests into replies, then compares what came back
 * with what the server received. Files are fetched the same way, and a routine can wait for an
 * answer without blocking the main thread.
 */
#include "engine/net/http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/file.h"
#include "engine/net/address.h"
#include "support/httpserver.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

using testing::HasSubstr;
using Fault = HttpServer::Fault;

TEST(HttpTest, AsksAndAnswers) {
  HttpServer server([](const HttpServer::Request& request) {
    if (request.target == "/moved") return HttpServer::Reply{.status = 302, .headers = "Location: /there\r\n"};
    return HttpServer::Reply{.body = request.method + " " + request.target + " " + request.body};
  });
  // The address is given as plain text and encoded on the way. A space becomes %20 in the path but
  // + in the query, and Ł becomes its two UTF-8 bytes, %c5%81.
  EXPECT_EQ(Fetch({.address = server.Address("/small/Łódź i okolice.json?q=a b")}).body,
            "GET /small/%c5%81%c3%b3d%c5%ba%20i%20okolice.json?q=a+b ");
  EXPECT_EQ(Fetch({.address = server.Address("/moved")}).body, "GET /there ");

  const HttpResponse posted = Fetch({.address = server.Address("/report"),
                                     .headers = {{"Content-Type", "application/json"}, {"zelva-version", "1.2"}},
                                     .body = std::string("{\0}", 3)});
  EXPECT_TRUE(posted.IsOk());
  EXPECT_EQ(posted.status, 200);
  // The length has to be given because of the zero byte: 13 characters before the body and 3 in it
  // make 16.
  EXPECT_EQ(posted.body, std::string("POST /report {\0}", 16));
  EXPECT_THAT(server.Requests().back().headers, HasSubstr("Content-Type: application/json\r\n"));
  EXPECT_THAT(server.Requests().back().headers, HasSubstr("zelva-version: 1.2\r\n"));
}

TEST(HttpTest, FailuresAreNeverTakenForAnswers) {
  const std::string body(1000, 'x');
  HttpServer server([&](const HttpServer::Request& request) {
    // A server must not be able to make the game read its own files, so a redirect to a file has
    // to fail.
    if (request.target == "/to-file")
      return HttpServer::Reply{.status = 302, .headers = "Location: file:///etc/hostname\r\n"};
    if (request.target == "/missing") return HttpServer::Reply{.status = 404, .body = "gone"};
    const Fault fault = request.target == "/hang"        ? Fault::HANG
                        : request.target == "/break-off" ? Fault::BREAK_OFF
                        : request.target == "/nonsense"  ? Fault::NONSENSE
                                                         : Fault::NONE;
    return HttpServer::Reply{.body = body, .fault = fault};
  });
  std::string closed;
  {
    // The server lives only until the end of this statement, which leaves an address where nobody
    // listens any more.
    closed = HttpServer([](auto&) { return HttpServer::Reply(); }).Address();
  }

  const HttpRequest failing[] = {
      {.address = server.Address("/hang"), .timeout = 0.05f},
      {.address = server.Address("/break-off")},
      {.address = server.Address("/nonsense")},
      {.address = server.Address("/long"), .maxBytes = 999},
      {.address = server.Address("/to-file")},
      {.address = server.Address(), .headers = {{"name", "value\r\nHost: elsewhere"}}},
      {.address = closed},
      {.address = "gopher://127.0.0.1/"},
      {.address = "no address"},
      {.address = "/no/such/file"},
  };
  for (const HttpRequest& request : failing) {
    const HttpResponse response = Fetch(request);
    EXPECT_FALSE(response.IsOk()) << request.address;
    // Status 0 means that there was no complete answer. What had arrived before the failure is
    // thrown away, so half a body can't be taken for a whole one. A 404 further down is an answer
    // and keeps its status and body.
    EXPECT_EQ(response.status, 0) << request.address;
    EXPECT_EQ(response.body, "") << request.address;
  }
  const HttpResponse missing = Fetch({.address = server.Address("/missing")});
  EXPECT_FALSE(missing.IsOk());
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.body, "gone");
  // The limit itself is still allowed: 1000 bytes pass with 1000 and fail with 999 above.
  EXPECT_TRUE(Fetch({.address = server.Address("/long"), .maxBytes = 1000}).IsOk());
}

TEST(HttpTest, FilesAnswerToo) {
  const TemporaryFolder folder;
  // The characters %, # and ? mean something in an address, so the name works only if a plain path
  // is taken literally and FileAddress encodes it.
  const std::filesystem::path file = folder / "tile 100%#1?.bytes";
  WriteFile(file, "content");
  for (const std::string& address : {file.string(), FileAddress(file)}) {
    EXPECT_EQ(Fetch({.address = address}).body, "content") << address;
    EXPECT_EQ(Fetch({.address = address}).status, 200);
  }
}

TEST(HttpTest, AnswersOnTheMainThreadAndCanBeStopped) {
  HttpServer server([](const HttpServer::Request& request) {
    return HttpServer::Reply{.body = "fine", .fault = request.target == "/hang" ? Fault::HANG : Fault::NONE};
  });
  Jobs jobs;
  std::string answer;
  Routines routines;
  const auto wait = [](HttpRequest request, std::string* answer) -> Routine {
    *answer = (co_await FetchLater(request)).body;
  };
  routines.Start(nullptr, wait({.address = server.Address()}, &answer));
  jobs.WaitForAll();
  routines.Update();
  EXPECT_EQ(answer, "fine");

  // Without a time limit, only the routine's end stops it.
  routines.Start(nullptr, wait({.address = server.Address("/hang"), .timeout = 0}, &answer));
  // Makes sure the request is under way before the test ends. The routines are then destroyed
  // first, which stops the request, and jobs and server can close without waiting for it forever.
  server.WaitForRequests(2);
}

TEST(AddressTest, ValuesCantChangeAQuery) {
  // Inside a value & becomes %26 and = becomes %3D, so neither can begin another parameter.
  EXPECT_EQ(QueryText({{"q", "a&b=c d"}, {"small", "True"}}), "q=a%26b%3Dc%20d&small=True");
}

}  // namespace
}  // namespace engine
