#include "ui/menus/menuaudio.h"

#include "catalogue/assets/audiolibrary.h"
#include "core/audio/audiomixer.h"
#include "core/audio/buttonassignment.h"
#include "engine/audio/audiosource.h"
#include "engine/base/clock.h"
#include "engine/base/enumtable.h"
#include "engine/scene/world.h"

namespace corvantis {
namespace {

constexpr engine::EnumTable<MenuAudio::Sound::WRONG_CLICK, const char*> SOUND_FILES = {
    {"click", "panel_shown", "panel_hidden", "buy", "wrong_click"}};

std::shared_ptr<engine::Clip> MenuClip(const std::string& name) { return AudioLibrary::Get("Audio/" + name); }

void PlayClick(ClickType type) {
  using enum MenuAudio::Sound;
  if (type == ClickType::NONE) return;
  MenuAudio::Play(type == ClickType::SHOW   ? PANEL_SHOW
                  : type == ClickType::HIDE ? PANEL_HIDE
                  : type == ClickType::BUY  ? BUY
                                            : CLICK);
}

}  // namespace

void MenuAudio::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  for (auto* source : {&music_.source, &background_.source, &effects_}) *source = &Object().Add<engine::AudioSource>();
  SetMainMusic();
  background_.Play(MenuClip("Music/menu_ambience"));
  ButtonAssignment::SoundAsked.Add(this, PlayClick);
}

void MenuAudio::Play(Sound sound) {
  if (!instance) return;
  if (const auto clip = MenuClip(std::string("Interface/") + SOUND_FILES[sound]))
    instance->effects_->PlayOneShot(clip, AudioMixer::Effects());
}

void MenuAudio::SetMusic(std::shared_ptr<engine::Clip> clip) { music_.Play(std::move(clip)); }

void MenuAudio::SetMainMusic() { SetMusic(MenuClip("Music/menu")); }

void MenuAudio::SetAmbientPaused(bool paused) {
  if (paused)
    background_.source->Pause();
  else
    background_.source->UnPause();
}

void MenuAudio::Update() {
  music_.Update();
  background_.Update();
}

void MenuAudio::Loop::Aim(float value, bool immediately) {
  target = value;
  if (immediately) level = value;
}

void MenuAudio::Loop::Play(std::shared_ptr<engine::Clip> clip) const {
  source->clip = std::move(clip);
  source->loop = true;
  source->volume = 0;
  if (source->clip) source->Play();
}

void MenuAudio::Loop::Update() {
  level = engine::MoveTowards(level, target, engine::TheClock().FrameTime());
  source->volume = level * AudioMixer::Main() * AudioMixer::Ambient();
}

}  // namespace corvantis
