/*
 * Checks an application from its command line to its last log entry: options, standard streams,
 * scripts, signals, window events and the notices it gives when it is put aside or quits. The
 * fixture offers a temporary folder and options for a run without a window, and afterwards puts
 * back the folders and the screen that all applications share. What closes streams or raises
 * signals runs in a child process, whose exit status is the result.
 */
#include "engine/app/application.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>
#include <regex>
#include <set>

#include "engine/app/standardstreams.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/ui/screen.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

using Arguments = std::vector<const char*>;

TEST(Options, AreReadOrRefused) {
  const auto options = ApplicationOptions::Parse(
      Arguments{"--size", "800x600", "--scale", "1.5", "--frames", "7", "--step", "0.5", "--seed", "3", "--run", "-"});
  EXPECT_EQ(options.size, Vector2Int(800, 600));
  EXPECT_EQ(std::tie(options.scale, options.frames, options.step, options.seed, options.run),
            std::tuple(1.5f, 7, 0.5, 3u, "-"));
  // Each row has one thing wrong: an unknown name, a missing value, a number out of range or none
  // at all, half a size, an empty script name, or a picture of a run that draws nothing.
  for (const Arguments& wrong : std::vector<Arguments>{{"--fly"},
                                                       {"--frames"},
                                                       {"--frames", "-5"},
                                                       {"--frames", "many"},
                                                       {"--size", "800"},
                                                       {"--size", "0x600"},
                                                       {"--scale", "nan"},
                                                       {"--scale", "0"},
                                                       {"--step", "-1"},
                                                       {"--run", ""},
                                                       {"--headless", "--screenshot", "a.png"}})
    EXPECT_THROW(ApplicationOptions::Parse(wrong), std::invalid_argument) << testing::PrintToString(wrong);
}

TEST(Options, AreThoseThatPlayLists) {
  // Gathers each word of the form --name into a set, so order and repetition do not matter. The
  // paths are relative: the tests have to be started in the project's main folder.
  const auto optionsIn = [](const char* file) {
    const std::string text = ReadFile(file);
    const std::regex option("--[a-z-]+");
    return std::set<std::string>(std::sregex_token_iterator(text.begin(), text.end(), option), {});
  };
  EXPECT_EQ(optionsIn("play"), optionsIn("src/engine/app/options.cpp"));
}

TEST(StandardStreams, LeadSomewhereThoughNobodyListens) {
  // Runs in the child process only, as it closes the streams for good.
  const auto startAlone = [] {
    for (const int stream : {0, 1, 2}) close(stream);
    SecureStandardStreams();
    int unheard[2];
    // A new descriptor gets the lowest free number, so one above 2 proves that 0, 1 and 2 are all
    // in use again.
    const bool areTaken = pipe(unheard) == 0 && unheard[0] > 2;
    close(unheard[0]);
    // Nobody can read from this pipe any more. By default the signal for that would end the
    // process; write returns -1 only where it does not.
    const bool survives = write(unheard[1], "?", 1) < 0;
    std::_Exit(areTaken && survives ? 0 : 1);
  };
  EXPECT_EXIT(startAlone(), testing::ExitedWithCode(0), "");
}

class ApplicationTest : public testing::Test, public Subscriber {
 protected:
  // This body runs before the members are destroyed, so the shared folders no longer point into
  // the temporary one when that goes.
  ~ApplicationTest() override {
    SetGameFolders(folders_);
    Screen::Set(screen_);
  }
  // A frame lasts one second here, which lets the tests count waiting in frames. The user's folder
  // does not exist yet, nor does its parent.
  ApplicationOptions Headless() const {
    return {.headless = true, .step = 1, .userData = folder / "new/player", .data = DataFolder()};
  }

  TemporaryFolder folder;

 private:
  const Folders folders_ = GameFolders();
  const Screen screen_ = Screen::Current();
};

TEST_F(ApplicationTest, AScriptDecidesWhenAndHowARunEnds) {
  struct Case {
    const char* script;
    int64_t mostFrames, frames;
    int status;
  };
  // -1 sets no limit. Without one the run ends with its script: "wait 3" takes four frames. With a
  // limit of 9 it goes on to the ninth, unless the script quits first, and what follows a quit is
  // not reached. A command that is unknown or fails ends the run at once with status 1.
  for (const Case& one : {Case{"wait 3", -1, 4, 0},
                          {"wait 3", 9, 9, 0},
                          {"wait 1\nquit\nnonsense", 9, 2, 0},
                          {"nonsense\nquit", -1, 1, 1},
                          {"screenshot a.png", -1, 1, 1}}) {
    WriteFile(folder / "script", one.script);
    ApplicationOptions options = Headless();
    options.run = folder / "script", options.frames = one.mostFrames;
    Application application("Test", "1", options);
    int notices = 0;
    application.Quitting.Add(this, [&] { ++notices; });
    EXPECT_EQ(application.Run([] {}), one.status) << one.script;
    EXPECT_EQ(TheClock().Frame(), one.frames) << one.script;
    EXPECT_EQ(notices, 1);
  }
}

// In a process of its own, which a failure must not leave behind.
TEST_F(ApplicationTest, EndsWhenToldToThoughItWaitsForCommands) {
  // This style starts the test program afresh for the child instead of going on in a copy made by
  // fork, which would lack the other threads.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto play = [this] {
    // Ends the child after a minute if the run never does.
    alarm(60);
    int commands[2];
    // The pipe becomes standard input, from which "-" reads commands. Its writing end stays open,
    // so the reader never meets an end and is still waiting when the signal comes.
    const bool isOpen = pipe(commands) == 0 && dup2(commands[0], STDIN_FILENO) == STDIN_FILENO;
    if (!isOpen || write(commands[1], "terminate\n", 10) != 10) std::_Exit(2);
    ApplicationOptions options = Headless();
    options.headless = false, options.screenshot = folder / "last.png", options.size = {64, 64}, options.run = "-";
    Application application("Test", "1", options);
    application.console.Add("terminate", "As the system does.", [] { std::raise(SIGTERM); });
    const int status = application.Run([] {});
    // _Exit runs no destructors, so the folder has to be removed by hand.
    std::filesystem::remove_all(folder.Path());
    std::_Exit(status);
  };
  EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

TEST_F(ApplicationTest, WhatIsStillBeingTypedCountsWhenItEnds) {
  struct Field : Component, KeyboardTaker {
    void KeyTyped(int) override {}
    void KeyboardLost() override { isTaken = true; }
    bool isTaken = false;
  };
  ApplicationOptions options = Headless();
  options.frames = 1;
  Application application("Test", "1", options);
  Field& field = application.world.Create("field").Add<Field>();
  bool wasTaken = false;
  // The field is looked at while Quitting is being told. If it lost the keyboard only afterwards,
  // this would stay false.
  application.Quitting.Add(this, [&] { wasTaken = field.isTaken; });
  application.Run([&] { application.input.Focus(&field); });
  EXPECT_TRUE(wasTaken);
}

TEST_F(ApplicationTest, IsPutAsideWhereItStandsStillOrIsMinimised) {
  ApplicationOptions options = Headless();
  options.headless = false, options.screenshot = folder / "last.png", options.size = {64, 64};
  Application application("Test", "1", options);
  int times = 0;
  application.PutAside.Add(this, [&] { ++times; });
  // Puts the event into SDL's queue, lets one frame deal with it and returns the notices of that
  // frame alone.
  const auto timesAfter = [&](SDL_WindowEventID change) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = change;
    SDL_PushEvent(&event);
    application.Frame();
    return std::exchange(times, 0);
  };
  EXPECT_EQ(timesAfter(SDL_WINDOWEVENT_FOCUS_LOST), 0) << "it goes on";
  EXPECT_EQ(timesAfter(SDL_WINDOWEVENT_MINIMIZED), 1);
  EXPECT_EQ(timesAfter(SDL_WINDOWEVENT_FOCUS_GAINED), 0);
  // Now losing the focus is enough; before, only minimising counted.
  application.runInBackground = false;
  EXPECT_EQ(timesAfter(SDL_WINDOWEVENT_FOCUS_LOST), 1);
}

TEST_F(ApplicationTest, TheLogInANewFolderHoldsTheLastWords) {
  struct Last : Component {
    void Destroyed() override { Log("goodbye"); }
  };
  // The application is a temporary and is destroyed at the end of this statement, its world with
  // it. The log must therefore still be open while components are being destroyed.
  Application("Test", "1", Headless()).world.Create("last").Add<Last>();
  EXPECT_EQ(ReadFile(folder / "new/player/log.txt"), "goodbye\n");
}

}  // namespace
}  // namespace engine
