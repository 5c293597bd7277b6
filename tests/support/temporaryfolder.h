// A folder of its own for a test, gone with it.
#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>
#include <system_error>

// Makes a uniquely named folder among the system's temporary ones and removes it with all its
// contents on destruction. It can't be copied, since two owners would both delete the same folder.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "test-XXXXXX";
    // Replaces the X's within the string itself, so the name is only final afterwards.
    if (!mkdtemp(name.data())) throw std::system_error(errno, std::generic_category(), name);
    path_ = name;
  }
  ~TemporaryFolder() {
    // Takes the error instead of an exception, which must not leave a destructor.
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::filesystem::path& Path() const { return path_; }
  std::filesystem::path operator/(const std::filesystem::path& name) const { return path_ / name; }

 private:
  std::filesystem::path path_;
};
