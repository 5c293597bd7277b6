/*
 * Plays the credits as one routine over the sequences of their layout. Started takes over the
 * menu's music and starts Run, which fills a page, waits until its sequence is over and goes on to
 * the next. The skip button and the end of Run both destroy the object, so Destroyed is the one
 * place that gives the music back. The static functions decide whether and when the layout is
 * built.
 */
#include "ui/menus/credits/credits.h"

#include "catalogue/assets/resourcesloader.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "core/audio/buttonassignment.h"
#include "engine/animation/sequenceplayer.h"
#include "engine/data/shipped.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "flow/gameflow.h"
#include "ui/cinema/audience.h"
#include "ui/menus/credits/authorslibrary.h"
#include "ui/menus/menuaudio.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr double OPENING_SECONDS = 2;

// Fills the author card as well as the copies of the voice template, so both need parts with these
// names.
void FillAuthor(engine::SceneObject& card, const CreditPerson& person) {
  SetText(card, "fullNameText", person.personName);
  SetText(card, "positionText", "text.descriptions." + person.positionKey);
  SetText(card, "licenceText", person.licence);
  Part<engine::Icon>(card, "portrait").SetName(person.icon);
}

bool IsHeldStill() { return engine::Input::Current().IsHeld(engine::keys::SPACE); }

}  // namespace

void Credits::Describe(engine::Members<Credits>& m) {
  m.Base<Component>()("authorsDirector", &Credits::authorsDirector_)("voiceTemplate", &Credits::voiceTemplate_);
  m("voiceoverAuthorsDirector", &Credits::voiceoverAuthorsDirector_);
  m("kickstarterBackersDirector", &Credits::kickstarterBackersDirector_)("personsNameRows", &Credits::personsNameRows_);
  m("additionalTextDirector", &Credits::additionalTextDirector_);
}
REGISTER_TYPE(Credits);

void Credits::ShowCredits() {
  // A second call while the credits are there does nothing.
  if (!instance) engine::Layouts::Current().Build("Credits");
}

void Credits::ShowCreditsInMenu() {
  ReturnToMenu();
  // The credits wait for the menu scene. If another scene is loaded next, the request lapses.
  engine::World::Current().OnNextSceneLoaded([](const std::string& scene) {
    if (scene == MENU_SCENE) ShowCredits();
  });
}

void Credits::EndStory() {
  Config::instance().playerConfig.options.gameplay.dontShowSuggestedCityPopUp = true;
  Config::instance().SavePlayerConfig();
  if (Audience::IsPresent())
    ShowCreditsInMenu();
  else
    ReturnToMenu();
}

void Credits::Started() {
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "skipButton"), [this] { Object().Destroy(); });
  if (MenuAudio* audio = MenuAudio::instance) {
    audio->SetMusic(ResourcesLoader::GetAudioClip("Audio/Music/credits", {}, false));
    audio->SetAmbientPaused(true);
  }
  StartRoutine(Run());
}

void Credits::Destroyed() {
  // The menu's audio may be missing or already destroyed by the time the credits go.
  if (MenuAudio* audio = MenuAudio::instance; audio && !audio->IsDestroyed()) {
    audio->SetMainMusic();
    audio->SetAmbientPaused(false);
  }
  SceneSingleton::Destroyed();
}

engine::Routine Credits::Run() {
  const auto authors = engine::ReadShipped<AuthorsLibrary>("Credits/authors.xml");
  // The voices share one page, so they are all filled in before it is shown.
  Repeat(*voiceTemplate_, authors.voiceoverAuthors, FillAuthor);
  co_await engine::Seconds(OPENING_SECONDS);
  for (const CreditPerson& person : authors.creditPersons) {
    // One card serves all authors in turn: it is refilled only after its sequence has ended.
    FillAuthor(authorsDirector_->Object(), person);
    co_await Show(*authorsDirector_);
  }
  co_await Show(*voiceoverAuthorsDirector_);
  for (const KickstarterBackers& backers : authors.creditsRows) co_await ShowBackers(backers);
  co_await Show(*additionalTextDirector_);
  Object().Destroy();
}

// The backers are taken by value, so the routine keeps its own copy while it is suspended.
engine::Routine Credits::ShowBackers(KickstarterBackers backers) {
  constexpr size_t NAMES_IN_ROW = 14;
  SetText(kickstarterBackersDirector_->Object(), "rowTitle", backers.rowTitleKey);
  // Filling a page shortens the list, which is what ends the loop. With two rows, 30 names make a
  // page of 28 and one of 2.
  for (std::vector<std::string> names = backers.ReadNames(); !names.empty();) {
    FillRowsWithNames(NAMES_IN_ROW, names);
    co_await Show(*kickstarterBackersDirector_);
  }
}

void Credits::FillRowsWithNames(size_t amountOfNamesInRow, std::vector<std::string>& names) {
  // Rows for which no names are left get an empty text, which clears those of the page before.
  for (engine::Text* row : personsNameRows_) row->SetText(TakeNames(names, amountOfNamesInRow));
}

engine::Routine Credits::Show(engine::SequencePlayer& page) {
  page.Object().SetActive(true);
  // The pause is set anew each frame, so the sequence goes on as soon as the key is released.
  for (page.Play(); page.IsPlaying(); co_await engine::NextFrame()) page.SetPaused(IsHeldStill());
  page.Object().SetActive(false);
}

}  // namespace corvantis
