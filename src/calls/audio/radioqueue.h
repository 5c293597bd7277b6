// What crews wait to say: only one of them can be heard at a time.
#pragma once
#include <algorithm>
#include <memory>
#include <vector>

namespace engine {
class Clip;
}

namespace corvantis {

class RadioQueue {
 public:
  static constexpr double PATIENCE = 3;  // seconds; later the report is old, and its text has been shown

  void Add(std::shared_ptr<engine::Clip> clip, bool urgent, double now) {
    if (clip) waiting_.push_back({std::move(clip), urgent, now});
  }

  // The oldest, the urgent ones before all others; null where nothing waits.
  std::shared_ptr<engine::Clip> Take(double now) {
    std::erase_if(waiting_, [&](const Report& report) { return now - report.since >= PATIENCE; });
    const auto next = std::ranges::max_element(waiting_, {}, &Report::urgent);
    if (next == waiting_.end()) return nullptr;
    const auto clip = std::move(next->clip);
    waiting_.erase(next);
    return clip;
  }

 private:
  struct Report {
    std::shared_ptr<engine::Clip> clip;
    bool urgent;
    double since;
  };
  std::vector<Report> waiting_;
};

}  // namespace corvantis
