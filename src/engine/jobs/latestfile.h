// A file that is written again and again while the game runs. Nobody waits for the disk, and of texts that come faster
// than it takes them only the latest is written.
#pragma once
#include <filesystem>
#include <memory>
#include <string>

namespace engine {

class LatestFile {
 public:
  LatestFile();

  // Returns at once. A failure is logged.
  void Write(std::filesystem::path file, std::string text);
  // Returns when what was given is on the disk: before the file is read again.
  void Finish();

 private:
  struct Waiting;
  static void WriteNext(Waiting& waiting);

  std::shared_ptr<Waiting> waiting_;  // with the workers, which may outlive this
};

}  // namespace engine
