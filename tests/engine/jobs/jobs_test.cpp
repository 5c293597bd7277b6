/*
 * Checks how Jobs runs work on other threads and brings the results back to the main one. Run
 * returns a Job that stands for the work: dropping it asks the work to stop and cancels the
 * delivery. Results arrive only while the main thread waits for them, and routines get theirs
 * through OnWorker.
 */
#include "engine/jobs/jobs.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>

#include "engine/jobs/onworker.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Ends only when it is told to.
void UntilStopped(std::stop_token stop) {
  std::atomic<bool> stopped = false;
  // If the stop was already asked for, the callback runs at once in its constructor, so the wait
  // below can't miss it.
  const std::stop_callback wake(stop, [&] {
    stopped = true;
    stopped.notify_all();
  });
  stopped.wait(false);
}

TEST(JobsTest, ResultsComeOnTheMainThreadInTheOrderTheyEnded) {
  // With a single worker the jobs end in the order they were started, which makes the order of the
  // results certain.
  Jobs jobs(1);
  const auto here = std::this_thread::get_id();
  std::vector<int> results;
  std::vector<Job> running;
  for (int i = 0; i < 4; ++i)
    running.push_back(jobs.Run(
        [=](std::stop_token) {
          EXPECT_NE(std::this_thread::get_id(), here);
          return i;
        },
        [&](std::future<int> result) {
          EXPECT_EQ(std::this_thread::get_id(), here);
          results.push_back(result.get());
        }));
  // Some jobs may have ended by now, but a job counts as running until its result is delivered,
  // and that happens in WaitForAll.
  EXPECT_THAT(results, ElementsAre());
  EXPECT_TRUE(running[0].IsRunning());
  jobs.WaitForAll();
  EXPECT_THAT(results, ElementsAre(0, 1, 2, 3));
  EXPECT_FALSE(running[0].IsRunning());
}

TEST(JobsTest, FailureReachesWhoeverTakesTheResult) {
  Jobs jobs;
  std::string failure;
  const Job job = jobs.Run([](std::stop_token) -> int { throw std::runtime_error("no such city"); },
                           [&](std::future<int> result) {
                             try {
                               // The exception travels in the future and is thrown again here, on
                               // the main thread.
                               result.get();
                             } catch (const std::runtime_error& caught) {
                               failure = caught.what();
                             }
                           });
  jobs.WaitForAll();
  EXPECT_EQ(failure, "no such city");
}

TEST(JobsTest, DroppedJobIsStoppedAndNeverDelivered) {
  Jobs jobs;
  bool delivered = false;
  const auto done = [&](std::future<void>) { delivered = true; };
  { const Job dropped = jobs.Run(UntilStopped, done); }
  // One that has ended and one that replaces it in the same place.
  Job ended = jobs.Run([](std::stop_token) {}, done);
  // The work may have ended already, yet dropping the Job before WaitForAll still prevents the
  // delivery.
  ended = Job();
  jobs.WaitForAll();
  EXPECT_FALSE(delivered);
}

TEST(JobsTest, ClosingStopsJobsButEndsWhatWasPosted) {
  std::atomic<int> written = 0;
  std::vector<Job> held;
  bool delivered = false;
  {
    Jobs jobs(1);
    // The one worker is held up by the first of these. Closing has to stop them before it can get
    // through the posted work.
    for (int i = 0; i < 3; ++i) held.push_back(jobs.Run(UntilStopped, [&](std::future<void>) { delivered = true; }));
    for (int i = 0; i < 50; ++i) jobs.Post([&] { ++written; }, JobKind::COMPUTING);
  }
  EXPECT_EQ(written, 50);
  EXPECT_FALSE(delivered);
}

TEST(JobsTest, RoutineWaitsForWork) {
  Jobs jobs;
  Routines routines;
  std::string result;
  const auto run = [](std::string* result) -> Routine {
    *result = co_await OnWorker([](std::stop_token) { return std::string("loaded"); });
    try {
      co_await OnWorker([](std::stop_token) { throw std::runtime_error("!"); });
    } catch (const std::runtime_error& failure) {
      *result += failure.what();
    }
    co_await OnWorker(UntilStopped);
    *result = "never";
  };
  const auto id = routines.Start(nullptr, run(&result));
  // Each round ends one piece of work and resumes the routine up to its next co_await.
  for (const char* expected : {"loaded", "loaded!"}) {
    jobs.WaitForAll();
    routines.Update();
    EXPECT_EQ(result, expected);
  }
  // The third piece of work ends only when stopped, so without this WaitForAll would never return.
  routines.Stop(id);
  jobs.WaitForAll();
  EXPECT_EQ(result, "loaded!");
}

}  // namespace
}  // namespace engine
