#include "engine/files/file.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <system_error>

#include "engine/base/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view HALF_WRITTEN = ".writing-";

[[noreturn]] void Fail(const char* what, const fs::path& file) {
  throw fs::filesystem_error(what, file, std::error_code(errno, std::generic_category()));
}

// An open file that is closed on every way out.
class Descriptor {
 public:
  explicit Descriptor(int number) : number_(number) {}
  ~Descriptor() {
    if (number_ >= 0) close(number_);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  operator int() const { return number_; }

 private:
  int number_;
};

void WriteAll(int file, std::string_view bytes, const fs::path& name) {
  while (!bytes.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) Fail("cannot write", name);
    if (written > 0) bytes.remove_prefix(written);
  }
}

// A renamed file is only safe once its folder is on the disk. Not every file system can do that, so no failure.
void FlushFolder(const fs::path& folder) {
  const Descriptor open(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  if (open >= 0) fsync(open);
}

// A link that leads nowhere, or to itself, is neither a file nor a folder.
std::vector<fs::path> List(const fs::path& folder, bool (fs::directory_entry::*is)(std::error_code&) const noexcept,
                           std::string_view ending) {
  std::vector<fs::path> found;
  std::error_code nowhere;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder))
    if ((entry.*is)(nowhere) && entry.path().native().ends_with(ending)) found.push_back(entry.path());
  std::sort(found.begin(), found.end());
  return found;
}

}  // namespace

std::string ReadFile(const fs::path& file, size_t largest) {
  // Only files have a size: to open a pipe could take for ever, and a device may have no end.
  std::error_code unsized;
  const uintmax_t expected = fs::file_size(file, unsized);
  if (unsized) throw fs::filesystem_error("cannot open", file, unsized);
  if (expected > largest) errno = EFBIG, Fail("cannot read", file);
  const Descriptor open(::open(file.c_str(), O_RDONLY | O_CLOEXEC));
  if (open < 0) Fail("cannot open", file);
  // One byte more than expected, so that the end is met without asking for more memory.
  std::string bytes(expected + 1, '\0');
  size_t count = 0;
  while (true) {
    const ssize_t got = read(open, bytes.data() + count, bytes.size() - count);
    if (got < 0 && errno != EINTR) Fail("cannot read", file);
    if (got == 0) break;
    if (got > 0) count += got;
    if (count > largest) errno = EFBIG, Fail("cannot read", file);
    if (count == bytes.size()) bytes.resize(count * 2);
  }
  bytes.resize(count);
  return bytes;
}

void WriteFile(const fs::path& file, std::string_view bytes) {
  const fs::path folder = fs::absolute(file).parent_path();
  fs::create_directories(folder);
  std::string beside = file.native() + std::string(HALF_WRITTEN) + "XXXXXX";
  const Descriptor open(mkostemp(beside.data(), O_CLOEXEC));
  if (open < 0) Fail("cannot create", file);
  try {
    WriteAll(open, bytes, file);
    if (fsync(open) != 0) Fail("cannot write", file);
    fs::rename(beside, file);
  } catch (...) {
    unlink(beside.c_str());
    throw;
  }
  FlushFolder(folder);
}

void RemoveHalfWritten(const fs::path& folder) {
  const auto abandoned = fs::file_time_type::clock::now() - std::chrono::minutes(1);
  std::error_code gone;
  for (fs::recursive_directory_iterator entry(folder, gone), end; entry != end; entry.increment(gone))
    if (entry->path().extension().native().starts_with(HALF_WRITTEN) && entry->last_write_time(gone) < abandoned)
      fs::remove(*entry, gone);
}

fs::path SetAside(const fs::path& file) {
  fs::path aside = file.native() + ".unreadable";
  for (int number = 2; fs::exists(fs::symlink_status(aside)); ++number)
    aside = file.native() + ".unreadable-" + std::to_string(number);
  fs::rename(file, aside);
  LogWarning(file.string() + " can't be read; it is kept as " + aside.filename().string());
  return aside;
}

std::vector<fs::path> ListFiles(const fs::path& folder, std::string_view extension) {
  std::vector<fs::path> files = List(folder, &fs::directory_entry::is_regular_file, extension);
  std::erase_if(files, [](const fs::path& file) { return file.filename().native().starts_with('.'); });
  return files;
}

std::vector<fs::path> ListFolders(const fs::path& folder) {
  return List(folder, &fs::directory_entry::is_directory, {});
}

}  // namespace engine
