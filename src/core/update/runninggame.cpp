#include "core/update/runninggame.h"

namespace corvantis {
namespace {

RunningGame none;
RunningGame* current = &none;

}  // namespace

RunningGame& TheGame() { return *current; }
void SetGame(RunningGame* game) { current = game ? game : &none; }

}  // namespace corvantis
