// Files as a whole. Bytes and text are both a std::string. Failure throws std::filesystem::filesystem_error.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Strangers' files are read, too, and what they become may take a hundred times their size. So a larger file than its
// reader has use for throws: who reads more than a text says so.
inline constexpr size_t LARGEST_TEXT = 4 << 20, LARGEST_FILE = 256 << 20;
std::string ReadFile(const std::filesystem::path& file, size_t largest = LARGEST_TEXT);

// The file holds either its old content or all of the new one, whatever happens meanwhile; missing folders are made.
// It waits for the disk: inside a frame, hand it to Jobs::Post.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);
// What writes that were cut short left in or below the folder. Those of the last minute may still be under way.
void RemoveHalfWritten(const std::filesystem::path& folder);

// Renames a file that can't be understood, so that it is kept and a new one can take its place. Says so in the log.
// Returns where it is now.
std::filesystem::path SetAside(const std::filesystem::path& file);

// Sorted by name. No hidden files, and with an extension (".xml") only those that end in it.
std::vector<std::filesystem::path> ListFiles(const std::filesystem::path& folder, std::string_view extension = {});
std::vector<std::filesystem::path> ListFolders(const std::filesystem::path& folder);

}  // namespace engine
