/*
 * Turns requests into a flag that is dropped before Refresh runs, so one made meanwhile survives.
 */
#include "ui/toolkit/lazyview.h"

#include <utility>

#include "core/text/lxmanager.h"

namespace corvantis {

LazyView::LazyView() { RefreshOn(LXManager::OnLanguageChanged); }

void LazyView::RefreshIfStale() {
  if (std::exchange(isStale_, false)) Refresh();
}

}  // namespace corvantis
