/*
 * Checks that a JobQueue runs its jobs one after another in the order they were added. With a Jobs
 * alive its workers run them, and without one a job has run by the time Add returns.
 */
#include "engine/jobs/jobqueue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <future>
#include <numeric>
#include <stdexcept>

#include "engine/jobs/jobs.h"
#include "support/logrecord.h"

namespace engine {
namespace {

TEST(JobQueue, KeepsTheOrderWithoutMakingAnyoneWait) {
  std::vector<int> done, expected(200);
  std::iota(expected.begin(), expected.end(), 0);
  std::promise<void> allAdded;
  {
    Jobs jobs;
    JobQueue queue;
    // Blocks the queue until the other hundred are added, so an Add that waited would hang here.
    queue.Add([&] { allAdded.get_future().wait(); });
    for (int i = 0; i < 100; ++i) queue.Add([&, i] { done.push_back(i); });
    allAdded.set_value();
    queue.Finish();
    EXPECT_EQ(done.size(), 100u);
    for (int i = 100; i < 200; ++i) queue.Add([&, i] { done.push_back(i); });
  }
  EXPECT_EQ(done, expected) << "the workers end only after the rest";
}

TEST(JobQueue, GoesOnAfterAFailure) {
  const LogRecord log;
  JobQueue queue;
  bool ran = false;
  queue.Add([] { throw std::runtime_error("disk full"); });
  queue.Add([&] { ran = true; });
  EXPECT_TRUE(ran);
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::HasSubstr("disk full")));
}

}  // namespace
}  // namespace engine
