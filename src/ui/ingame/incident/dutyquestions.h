// Questions to the player for which the duty's clock stands.
#pragma once
#include <memory>

namespace corvantis {

class Conversation;

void AskToIgnoreCall(std::shared_ptr<Conversation> call);
void AskToQuitDuty();

}  // namespace corvantis
