/*
 * Exercises writing, reading, setting aside and listing files in a temporary folder, and the
 * checks on names that come from outside. The fixture gives each test a fresh folder, one path in
 * it and 100,000 bytes of text with which to overrun a limit. Failed writes are provoked with
 * FileSizeLimit, and afterwards the old content must still be there.
 */
#include "engine/files/file.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <csignal>
#include <stdexcept>

#include "engine/files/names.h"
#include "support/filesizelimit.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

using testing::ElementsAre;

class FileTest : public testing::Test {
 protected:
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const auto& file : ListFiles(folder.Path())) names.push_back(file.filename());
    return names;
  }

  const TemporaryFolder folder;
  const std::filesystem::path file = folder / "save.json";
  const std::string big = std::string(100'000, 'x');
};

TEST_F(FileTest, NewContentReplacesTheOld) {
  WriteFile(folder / "deeper" / "save.json", "old");
  // The length is passed because the text holds a zero byte: 3 + 1 + 5 = 9. Without it the string
  // would end after "new".
  WriteFile(folder / "deeper" / "save.json", std::string("new\0bytes", 9));
  EXPECT_EQ(ReadFile(folder / "deeper" / "save.json"), std::string("new\0bytes", 9));
  EXPECT_THROW(ReadFile(folder / "missing"), std::filesystem::filesystem_error);
  EXPECT_THROW(ReadFile(folder.Path()), std::filesystem::filesystem_error);
}

TEST_F(FileTest, WhatIsLargerThanItsReaderExpectsIsNotRead) {
  WriteFile(file, big);
  EXPECT_EQ(ReadFile(file, big.size()), big);
  // The limit is inclusive: 100,000 bytes pass a limit of 100,000 and fail one of 99,999.
  EXPECT_THROW(ReadFile(file, big.size() - 1), std::filesystem::filesystem_error);
  std::filesystem::resize_file(file, LARGEST_TEXT + 1);
  EXPECT_THROW(ReadFile(file), std::filesystem::filesystem_error);
}

TEST_F(FileTest, FullDiskLeavesTheOldFileAlone) {
  WriteFile(file, "old");
  {
    const FileSizeLimit full(big.size() / 2, FileSizeLimit::FAIL);
    EXPECT_THROW(WriteFile(file, big), std::filesystem::filesystem_error);
  }
  EXPECT_EQ(ReadFile(file), "old");
  // A half-written helper file left behind would show up here as a second name.
  EXPECT_THAT(Names(), ElementsAre("save.json"));
}

TEST_F(FileTest, CrashInTheMiddleLeavesTheOldFileAlone) {
  WriteFile(file, "old");
  const auto writeAndDie = [&] {
    const FileSizeLimit deadly(big.size() / 2, FileSizeLimit::CRASH);
    WriteFile(file, big);
  };
  // The lambda runs in a child process, so the signal ends that one and the parent can go on to
  // read the file.
  EXPECT_EXIT(writeAndDie(), testing::KilledBySignal(SIGXFSZ), "");
  EXPECT_EQ(ReadFile(file), "old");
}

TEST_F(FileTest, WhatIsSetAsideIsNeverOverwritten) {
  for (const char* content : {"first", "second"}) {
    WriteFile(file, content);
    EXPECT_EQ(ReadFile(SetAside(file)), content);
  }
  // Both copies survive because the second finds the first name taken and gets "-2"; save.json
  // itself is gone, so setting aside moves the file.
  EXPECT_THAT(Names(), ElementsAre("save.json.unreadable", "save.json.unreadable-2"));
}

TEST_F(FileTest, ListsByNameAndExtension) {
  for (const char* name : {"b.xml", "a.xml", "._a.xml", "c.txt", "d/inner.xml"}) WriteFile(folder / name, "");
  // A link to itself can't be resolved; the listing has to leave it out without throwing.
  std::filesystem::create_symlink("loop.xml", folder / "loop.xml");
  EXPECT_THAT(ListFiles(folder.Path(), ".xml"), ElementsAre(folder / "a.xml", folder / "b.xml"));
  EXPECT_THAT(ListFolders(folder.Path()), ElementsAre(folder / "d"));
}

TEST(NamesTest, OutsideNamesStayInTheirFolder) {
  const std::filesystem::path root = "/game";
  EXPECT_EQ(PathBelow(root, "/Calls//fire\\sounds/c_1.ogg"), "/game/Calls/fire/sounds/c_1.ogg");
  EXPECT_EQ(PathBelow(root, "Żółw & co..json"), "/game/Żółw & co..json");
  for (const char* name : {"..", "../x", "a/../../x", "a\\..\\x", "./x", "a\nb"})
    EXPECT_THROW(PathBelow(root, name), std::invalid_argument) << name;

  EXPECT_TRUE(IsPlainName("My city (2).json"));
  for (const std::string& name :
       {std::string(), std::string("/etc"), std::string("a/b"), std::string("a\0b", 3), std::string(300, 'x')})
    EXPECT_FALSE(IsPlainName(name)) << name;
}

}  // namespace
}  // namespace engine
