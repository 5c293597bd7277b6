/*
 * Runs the two locked collections first from four threads that share one queue and one list, then
 * on a single thread with empty, repeated and absent items.
 */
#include <gmock/gmock.h>

#include <thread>

#include "core/collections/lockedlist.h"
#include "core/collections/lockedqueue.h"

namespace corvantis {
namespace {

TEST(Locked, NothingIsLostBetweenThreads) {
  LockedQueue<int> queue;
  LockedList<int> list;
  std::vector<std::thread> threads;
  for (int t = 0; t < 4; ++t)
    threads.emplace_back([&] {
      for (int i = 0; i < 500; ++i) {
        queue.Enqueue(i);
        // Each thread enqueues before it dequeues, so an item is there for every Dequeue and none
        // throws.
        list.Add(queue.Dequeue());
      }
    });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(queue.Count(), 0);
  EXPECT_EQ(list.Count(), 2000);
}

TEST(Locked, WhatIsNotThere) {
  LockedQueue<int> queue;
  EXPECT_THROW(queue.Dequeue(), std::out_of_range);
  LockedList<int> list;
  for (const int item : {1, 2, 1}) list.Add(item);
  list.Remove(1);
  list.Remove(5);
  EXPECT_THAT(list.ToList(), testing::ElementsAre(2, 1));
  // The predicate calls Count on the list being searched, so GetFirst must not deadlock on its own
  // lock. Count is 2, so 2 fails and 1 matches.
  EXPECT_EQ(list.GetFirst([&](int item) { return item < list.Count(); }), 1);
  EXPECT_EQ(list.GetFirst([](int item) { return item > 2; }), std::nullopt);
}

}  // namespace
}  // namespace corvantis
