#include "core/update/updatable.h"

#include "core/update/updatesystem.h"

namespace corvantis {

void Updatable::Enabled() { UpdateSystem::AddUpdateable(this); }
void Updatable::Disabled() { UpdateSystem::RemoveUpdateable(this); }

}  // namespace corvantis
