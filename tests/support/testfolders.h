// Folders of its own for a test: what it writes is gone with it.
#pragma once
#include <filesystem>
#include <string_view>
#include <utility>

#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "support/temporaryfolder.h"

// Points the game's global folders at a fresh temporary folder for as long as the object lives,
// then puts the former ones back. Tests that nest such objects must end them in reverse order.
class TestFolders {
 public:
  TestFolders() : before_(engine::SetGameFolders({.data = folder_ / "data", .user = folder_ / "user"})) {
    std::filesystem::create_directories(Data());
    std::filesystem::create_directories(User());
  }
  ~TestFolders() { engine::SetGameFolders(std::move(before_)); }
  TestFolders(const TestFolders&) = delete;
  TestFolders& operator=(const TestFolders&) = delete;

  std::filesystem::path Data() const { return folder_ / "data"; }
  std::filesystem::path User() const { return folder_ / "user"; }

 private:
  // Must stand before before_, whose initializer already uses its path.
  const TemporaryFolder folder_;
  engine::Folders before_;
};
