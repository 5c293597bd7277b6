// The running program: its services, its window if it has one, and the loop that drives them.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/app/frametimer.h"
#include "engine/app/options.h"
#include "engine/base/clock.h"
#include "engine/base/event.h"
#include "engine/console/console.h"
#include "engine/files/preferences.h"
#include "engine/input/input.h"
#include "engine/jobs/jobs.h"
#include "engine/scene/world.h"

union SDL_Event;

namespace engine {

class FolderLock;
class Fonts;
class Layouts;
class Renderer;
class Script;
class SoundDevice;
class Window;
struct Picture;

class Application final : public Subscriber {
 public:
  // Throws std::runtime_error with a text for the player where something it needs is missing.
  Application(std::string name, std::string version, ApplicationOptions options);
  ~Application() override;
  static Application* Current();

  // The hook runs before there is a scene and loads the first one. Returns the exit status.
  int Run(const std::function<void()>& start);
  void Frame();
  void Quit(int status = 0);
  void Close();  // as the window's button does: first asks whether anybody minds

  const std::string& Name() const { return name_; }
  const std::string& Version() const { return version_; }
  const ApplicationOptions& Options() const { return options_; }
  Window* GetWindow() const { return window_.get(); }  // null in headless runs
  // Writes the next frame that is drawn. Throws std::runtime_error in headless runs.
  void Capture(std::filesystem::path file);
  // Hands that frame over instead.
  void TakePicture(std::function<void(const Picture&)> taken);
  Script* RunningScript() const { return script_.get(); }  // null: none

  Event<bool&> CloseAsked;  // who sets it sees to the end itself
  Event<> Quitting;
  Event<> PutAside;             // the window is minimised, or time stands still until the player comes back to it
  bool runInBackground = true;  // otherwise time stands still while the player is in another program
  int targetFrameRate = 0;      // at most so many frames a second; 0 or less: as the display shows them

 private:
  void AddCommands();
  void PollWindow();
  void Handle(const SDL_Event& event);
  void HandleWindow(const SDL_Event& event);
  int TouchOf(int64_t finger, bool ends);
  void UpdateScreen();
  void Draw();
  void KeepFrameRate() const;
  bool IsPictureDue();
  double NextStep();
  void SetInBackground(bool inBackground);

  std::string name_, version_;
  ApplicationOptions options_;
  std::unique_ptr<FolderLock> playersFolder_;  // until the last file is written
  std::unique_ptr<Clock> clock_;
  // Clock and log serve until the world and the workers have ended.
  struct Closing {
    ~Closing();
  } closing_;
  std::unique_ptr<Fonts> fonts_;  // what the world shows is made with these
  std::unique_ptr<Layouts> layouts_;

 public:
  Jobs jobs;
  Console console;
  Input input;
  std::unique_ptr<Preferences> preferences;
  World world;

 private:
  std::unique_ptr<Window> window_;
  std::unique_ptr<Renderer> renderer_;
  std::unique_ptr<SoundDevice> sound_;
  std::unique_ptr<Script> script_;
  FrameTimer timer_;
  std::vector<std::function<void(const Picture&)>> captures_;
  std::vector<int64_t> fingers_;  // the system's number for each touch
  bool quitting_ = false, inBackground_ = false;
  int status_ = 0;
  double lastFrame_ = 0, lastPicture_ = 0;
};

}  // namespace engine
