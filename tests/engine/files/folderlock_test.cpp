/*
 * A second FolderLock on the same folder throws while the first one lives, and succeeds once the
 * first has gone out of scope.
 */
#include "engine/files/folderlock.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "support/temporaryfolder.h"

namespace engine {
namespace {

TEST(FolderLock, HoldsAFolderForOneUntilItEnds) {
  const TemporaryFolder folder;
  {
    const FolderLock first(folder.Path());
    EXPECT_THROW(FolderLock(folder.Path()), std::runtime_error);
  }
  const FolderLock next(folder.Path());
  EXPECT_NO_THROW(FolderLock(folder / "missing")) << "what can't be written needs no lock";
}

}  // namespace
}  // namespace engine
