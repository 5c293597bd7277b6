#include "ui/menus/options/optionspanel.h"

#include <map>
#include <ranges>

#include "catalogue/assets/assettablelibrary.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "core/audio/audiomixer.h"
#include "core/audio/buttonassignment.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "core/text/notifications.h"
#include "engine/text/utf8.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/screen.h"
#include "flow/playeroptions.h"
#include "level/leveldatahelper.h"
#include "services/analytics/analytics.h"
#include "ui/menus/confirm.h"
#include "ui/menus/options/settingrows.h"
#include "ui/toolkit/fade.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/popupwindow.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

using Options = std::vector<SettingRows::Option>;

constexpr float SCROLL_MIN = 5, SCROLL_MAX = 35, KEYBOARD_SPEED_MIN = 1, KEYBOARD_SPEED_MAX = 10;

const Options SCREEN_MODES = {{"text.descriptions.Settings_Fullscreen", GraphicsOptions::FULL_SCREEN},
                              {"text.descriptions.Settings_Window", GraphicsOptions::WINDOW},
                              {"text.descriptions.Settings_Maximized window", GraphicsOptions::MAXIMIZED}};
// The last one stands for a value that was never chosen.
const Options ORIENTATIONS = {
    {"text.descriptions.Portrait", static_cast<int>(engine::ScreenOrientation::PORTRAIT)},
    {"text.descriptions.Landscape", static_cast<int>(engine::ScreenOrientation::LANDSCAPE_LEFT)}};
const Options AA_MODES = {{"text.descriptions.Settings_Disabled", 0},
                          {"text.descriptions.Settings_2x MSAA", 2},
                          {"text.descriptions.Settings_4x MSAA", 4},
                          {"text.descriptions.Settings_8x MSAA", 8}};
const Options TARGET_FPS = {{"text.descriptions.Settings_None", -1}, {"30", 30}, {"60", 60}, {"120", 120}};
constexpr int SCALES[] = {80, 90, 100, 110, 125, 150};
const Options CONTROL_TYPES = {{"text.descriptions.Default", 0}, {"text.descriptions.Classic", 1}};

constexpr std::pair<const char*, int ControlsOptions::*> KEY_BINDINGS[] = {
    {"up", &ControlsOptions::up},
    {"down", &ControlsOptions::down},
    {"left", &ControlsOptions::left},
    {"right", &ControlsOptions::right},
    {"pause", &ControlsOptions::pause},
    {"speed1", &ControlsOptions::speed1},
    {"speed2", &ControlsOptions::speed2},
    {"speed3", &ControlsOptions::speed3},
    {"speed4", &ControlsOptions::speed4},
    {"patrol", &ControlsOptions::patrol},
    {"goToBase", &ControlsOptions::goToBase},
    {"showManagement", &ControlsOptions::showManagement},
    {"bossMode", &ControlsOptions::bossMode},
};

void TellWhetherSaved(bool saved) {
  if (!saved) return PopUpWindow::CreateNotice("text.options.saveFailed");
  Notifications::Show(LXManager::Get("text.descriptions.CHANGES SAVED"), NotificationType::SUCCESS, 2);
}

// The flag of "en-US" is "us".
std::string WithFlag(const LanguageFile& language) {
  constexpr const char* LANGUAGE_WITH_FLAG_FORMAT = "<sprite name=\"{0}\">  {1}";
  const std::string country = engine::ToLower(language.code.substr(language.code.find('-') + 1));
  const bool hasFlag = AssetTableLibrary::instance->stringToSprite.SpriteContains(country);
  return hasFlag ? engine::Format(LANGUAGE_WITH_FLAG_FORMAT, country, language.name) : language.name;
}

Options LanguageOptions() {
  Options languages;
  for (const LanguageFile& file : LXManager::GetLanguageFiles())
    languages.push_back({WithFlag(file), static_cast<int>(languages.size())});
  return languages;
}

float CanvasScaleAt(int percent) {
  engine::Screen screen = engine::Screen::Current();
  screen.interfaceScale = static_cast<float>(percent) / 100;
  return screen.CanvasScale();
}

// Scales that look different in this window. Of several that look the same it lists the chosen one, or else 100 %.
Options ScaleOptions(int chosen) {
  std::map<float, int> percents;
  for (const int percent : SCALES) {
    int& shown = percents.try_emplace(CanvasScaleAt(percent), percent).first->second;
    if (percent == chosen || (percent == 100 && shown != chosen)) shown = percent;
  }
  Options options;
  for (const int percent : std::views::values(percents)) options.push_back({PercentText(percent), percent});
  return options;
}

Options OptionsOf(const std::vector<engine::Vector2Int>& sizes) {
  Options options;
  for (const auto& size : sizes)
    options.push_back({engine::Format("{0} × {1}", size.x, size.y), static_cast<int>(options.size())});
  return options;
}

void LogOrientation(int storedBefore, int storedNow) {
  using enum engine::ScreenOrientation;
  const auto before = static_cast<engine::ScreenOrientation>(storedBefore),
             now = static_cast<engine::ScreenOrientation>(storedNow);
  const bool hasChanged = (before == PORTRAIT || before == LANDSCAPE_LEFT) && before != now;
  Analytics::LogEvent({"Orientation", "Change", "Change", !hasChanged});
  Analytics::LogEvent({"Orientation", "Change", "Landscape", now != PORTRAIT});
}

}  // namespace

void OptionsPanel::Describe(engine::Members<OptionsPanel>& m) {
  using P = OptionsPanel;
  m.Base<Component>()("audioOptions", &P::audioOptions_)("graphicsOptions", &P::graphicsOptions_);
  m("gameplayOptions", &P::gameplayOptions_)("controlsOptions", &P::controlsOptions_);
}
REGISTER_TYPE(OptionsPanel);

void OptionsPanel::Activate() {
  if (!instance) engine::Layouts::Current().Build("OptionsPanel");
}

void OptionsPanel::InitializeSingleton() {
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "saveOptionsBtn"), [this] { Save(); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "cancelOptionsBtn"), [this] { Close(); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "resetBtn"), [this] {
    Confirm("text.options.resetQuestion", "text.descriptions.Restard", [this] { ResetData(); });
  });
  audioOptions_->Changed.Add(this, [this](const void*) { AudioMixer::Preview(options_.audio); });
  graphicsOptions_->Changed.Add(this, &OptionsPanel::GraphicsChanged);
  controlsOptions_->Changed.Add(this, [this](const void*) { TellSharedKeys(); });
  ShowStored();
}

void OptionsPanel::Destroyed() {
  AudioMixer::LoadFromConfig();
  SceneSingleton::Destroyed();
}

void OptionsPanel::ShowStored() {
  const PlayerConfig& player = Config::instance().playerConfig;
  options_ = player.options;
  display_ = player.display;
  language_ = LXManager::GetFileIndex(LXManager::CurrentLocSet());
  controlsType_ = player.preferredControlsType == MobileControlsType::Classic;
  scalePercent_ = InterfacePercent();
  windowSize_ = CurrentWindowSize();
  resolutions_ = WindowSizes();
  resolution_ = static_cast<int>(std::ranges::find(resolutions_, windowSize_) - resolutions_.begin());
  for (SettingRows* rows : {audioOptions_, graphicsOptions_, gameplayOptions_, controlsOptions_}) rows->Clear();
  AddGameplayRows();
  AddAudioRows();
  AddGraphicsRows();
  AddControlsRows();
}

void OptionsPanel::AddGameplayRows() {
  SettingRows& rows = *gameplayOptions_;
  if (!LevelDataHelper::GetLevelData()) rows.Choice("text.options.language", language_, LanguageOptions());
  const engine::DropDown& controls = rows.Choice("text.options.controlTypes", controlsType_, CONTROL_TYPES);
  controls.Object().Add<TooltipTrigger>().SetSource([this] {
    return TooltipContent{.text = controlsType_ ? "text.descriptions.ClassicDescription"
                                                : "text.descriptions.DefaultDescription"};
  });
  rows.Switch("text.options.runTutorials", options_.gameplay.runTutorials);
  rows.Switch("text.options.runCutscenes", options_.gameplay.runCutscenes);
  rows.Switch("text.options.showCaptionsInCutscenes", options_.gameplay.showCaptionsInCutscenes);
  rows.Switch("text.options.hidePath", options_.gameplay.hidePath);
  rows.Switch("text.options.unitStatus", display_.extraUnitInfoEnable);
  rows.Switch("text.options.searchArea", display_.searchAreasEnable);
  rows.Switch("text.options.imperialUnits", options_.gameplay.useImperialUnitsInWeather);
  rows.Switch("text.options.limit30Fps", options_.gameplay.limit30FPS);
}

void OptionsPanel::AddAudioRows() {
  SettingRows& rows = *audioOptions_;
  rows.Slider("text.options.mainVolume", options_.audio.main, 0, 1);
  rows.Slider("text.options.ambientVolume", options_.audio.ambient, 0, 1);
  rows.Slider("text.options.backgroundVolume", options_.audio.background, 0, 1);
  rows.Slider("text.options.dialogsVolume", options_.audio.dialogs, 0, 1);
  rows.Switch("text.options.muteOperator", options_.audio.muteOperator);
}

void OptionsPanel::AddGraphicsRows() {
  SettingRows& rows = *graphicsOptions_;
  rows.Choice("text.options.screenMode", options_.graphics.screenMode, SCREEN_MODES);
  resolutionList_ = &rows.Choice("text.options.resolution", resolution_, OptionsOf(resolutions_));
  orientationList_ = nullptr;
  if (!LevelDataHelper::GetLevelData())
    orientationList_ = &rows.Choice("text.options.orientation", options_.graphics.screenOrientation, ORIENTATIONS);
  rows.Choice("text.options.interfaceScale", scalePercent_, ScaleOptions(scalePercent_));
  rows.Choice("text.options.antiAliasing", options_.graphics.antiAliasing, AA_MODES);
  rows.Choice("text.options.targetFps", options_.graphics.fpsTarget, TARGET_FPS);
  rows.Switch("text.options.vsync", options_.graphics.vsync);
  GraphicsChanged(nullptr);
}

void OptionsPanel::AddControlsRows() {
  SettingRows& rows = *controlsOptions_;
  rows.Slider("text.options.scrollSpeed", options_.controls.scrollSpeed, SCROLL_MIN, SCROLL_MAX);
  rows.Slider("text.options.keyboardSpeed", options_.controls.keyboardSpeed, KEYBOARD_SPEED_MIN, KEYBOARD_SPEED_MAX);
  rows.Heading("text.options.keys");
  for (const auto& [name, key] : KEY_BINDINGS) rows.Key(std::string("text.options.") + name, options_.controls.*key);
  TellSharedKeys();
}

// One key may do two things, but the player is to know.
void OptionsPanel::TellSharedKeys() {
  const ControlsOptions& keys = options_.controls;
  for (const auto& [name, key] : KEY_BINDINGS) {
    const auto other = std::ranges::find_if(
        KEY_BINDINGS, [&](const auto& one) { return one.second != key && keys.*one.second == keys.*key; });
    auto& hint = Part<engine::Text>(*Part(controlsOptions_->Object(), name).Parent(), "sharedWith");
    const bool isShared = other != std::end(KEY_BINDINGS);
    hint.Object().SetActive(isShared);
    if (!isShared) continue;
    const std::string action = LXManager::Get(std::string("text.options.") + other->first);
    hint.SetText(LXManager::GetFormat("text.options.sharedWith", action));
  }
}

// The display's rate and a limit of one's own exclude each other.
void OptionsPanel::GraphicsChanged(const void* setting) {
  GraphicsOptions& graphics = options_.graphics;
  if (setting == &graphics.vsync && graphics.vsync) graphics.fpsTarget = -1;
  if (setting == &graphics.fpsTarget && graphics.fpsTarget > 0) graphics.vsync = false;
  if (setting == &resolution_) {
    const GraphicsOptions& stored = Config::instance().playerConfig.options.graphics;
    const engine::Vector2Int size = resolutions_.at(resolution_);
    const bool isUnchanged = size == windowSize_;  // which may be an upright one, narrower than what is stored
    graphics.width = isUnchanged ? stored.width : size.x;
    graphics.height = isUnchanged ? stored.height : size.y;
  }
  graphics.interfaceScale = static_cast<float>(scalePercent_) / 100;
  resolutionList_->SetInteractable(graphics.screenMode == GraphicsOptions::WINDOW);
  if (orientationList_) orientationList_->SetInteractable(graphics.screenMode == GraphicsOptions::WINDOW);
  graphicsOptions_->Refresh();
}

void OptionsPanel::Save() {
  GraphicsOptions before = Config::instance().playerConfig.options.graphics;
  if (resolutions_.at(resolution_) != windowSize_) before.width = windowSize_.x, before.height = windowSize_.y;
  LogOrientation(before.screenOrientation, options_.graphics.screenOrientation);
  Store();
  ApplyPlayerOptions(before);
  Close();
}

void OptionsPanel::Store() const {
  PlayerConfig& player = Config::instance().playerConfig;
  player.options = options_;
  player.options.gameplay.orientationWasDetermined = true;
  player.display = display_;
  const MobileControlsType controls = controlsType_ ? MobileControlsType::Classic : MobileControlsType::Modern;
  player.preferredControlsTypeChosen |= std::exchange(player.preferredControlsType, controls) != controls;
  if (const std::string code = LXManager::GetLanguageFiles().at(language_).code; code != LXManager::CurrentLocSet())
    LXManager::SetCurrentLocSet(code);
  player.preferredLanguage = LXManager::CurrentLocSet();
  Config::instance().SavePlayerConfig(TellWhetherSaved);
}

void OptionsPanel::ResetData() {
  const GraphicsOptions before = Config::instance().playerConfig.options.graphics;
  Config::instance().ResetPlayerOptions(TellWhetherSaved);
  ApplyPlayerOptions(before);
  ShowStored();
}

void OptionsPanel::Close() {
  AudioMixer::LoadFromConfig();
  Part(Object(), "optionsWindow").SetActive(false);
  StartRoutine(LiftVeil());
}

// It still catches a second click, which would be for the menu behind.
engine::Routine OptionsPanel::LiftVeil() {
  co_await Fade(&Part<engine::CanvasGroup>(Object(), "optionsVeil"), 0);
  Object().SetActive(false);
  Object().Destroy();
}

}  // namespace corvantis
