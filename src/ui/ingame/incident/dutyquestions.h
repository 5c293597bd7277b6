// Questions to the player for which the duty's clock stands.
#pragma once
#include <memory>

namespace corvantis {

class Conversation;
class IncidentScene;

void AskToIgnoreCall(std::shared_ptr<Conversation> call);
// It says what that costs, unless the report may prove false: then the price would tell.
void AskToIgnoreScene(std::shared_ptr<IncidentScene> scene);
void AskToQuitDuty();

}  // namespace corvantis
