// Questions to the player. The duty's clock stands still until they are answered.
#pragma once
#include <memory>

namespace corvantis {

class Conversation;

void AskToIgnoreCall(std::shared_ptr<Conversation> call);
void AskToQuitDuty();

}  // namespace corvantis
