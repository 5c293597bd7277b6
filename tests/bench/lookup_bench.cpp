/*
 * Measures text lookups by key and the change between two languages. The first benchmark adds a
 * small dictionary to the game's texts, so that plain texts, one with tokens and one that takes a
 * value are asked for side by side. The second goes to the other language and back in one
 * iteration, so its time covers two changes.
 */
#include <benchmark/benchmark.h>

#include "core/text/languagetexts.h"
#include "engine/files/file.h"
#include "support/gametexts.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

// What a frame with every list open asks for: most texts stand alone, some hold tokens or take values.
void LookUpLabels(benchmark::State& state) {
  const GameTexts texts;
  const TemporaryFolder folder;
  // The tokens go two levels deep: Order names spck_squad, whose own text names spck_member.
  engine::WriteFile(folder / "en-US.txt", R"({
  "text.descriptions.spck_member": "team member",
  "text.descriptions.spck_squad": "squad of 4 with each spck_member",
  "text.descriptions.Order": "Sends the spck_squad to the scene, also where a spck_member is hurt."
})");
  LXManager::addDictionary(folder / "en-US.txt");
  for (auto _ : state)
    for (int row = 0; row < 100; ++row) {
      benchmark::DoNotOptimize(LXManager::Get("text.descriptions.Go to station"));
      benchmark::DoNotOptimize(LXManager::Get("text.descriptions.Transporting injured"));
      benchmark::DoNotOptimize(LXManager::Get("text.descriptions.Critical injury stabilization bonus"));
      benchmark::DoNotOptimize(LXManager::Get("text.descriptions.Order"));
      benchmark::DoNotOptimize(LXManager::GetFormat("text.descriptions.SquadSpecial", row));
    }
  // 100 rows with 5 lookups each.
  state.SetItemsProcessed(state.iterations() * 500);
}
BENCHMARK(LookUpLabels)->Unit(benchmark::kMicrosecond);

void ChangeLanguage(benchmark::State& state) {
  const GameTexts texts;
  for (auto _ : state) {
    LXManager::SetCurrentLocSet("de-DE");
    LXManager::SetCurrentLocSet("en-US");
  }
}
BENCHMARK(ChangeLanguage)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
