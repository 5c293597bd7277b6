#include "engine/jobs/latestfile.h"

#include <exception>
#include <mutex>
#include <optional>
#include <utility>

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/jobs/jobs.h"

namespace engine {

struct LatestFile::Waiting {
  struct Text {
    std::filesystem::path file;
    std::string text;
  };
  std::mutex writing;  // one at a time, so that an older text can't replace a newer one
  std::mutex access;
  std::optional<Text> next;
};

LatestFile::LatestFile() : waiting_(std::make_shared<Waiting>()) {}

void LatestFile::Write(std::filesystem::path file, std::string text) {
  {
    const std::lock_guard lock(waiting_->access);
    waiting_->next = {std::move(file), std::move(text)};
  }
  if (Jobs::Exist())
    Jobs::Current().Post([waiting = waiting_] { WriteNext(*waiting); });
  else
    Finish();
}

void LatestFile::Finish() { WriteNext(*waiting_); }

void LatestFile::WriteNext(Waiting& waiting) try {
  const std::lock_guard one(waiting.writing);
  std::optional<Waiting::Text> next;
  {
    const std::lock_guard lock(waiting.access);
    next = std::exchange(waiting.next, {});
  }
  if (next) WriteFile(next->file, next->text);
} catch (const std::exception& failure) {
  LogException(failure);
}

}  // namespace engine
