#include "calls/callids.h"

#include <ranges>

#include "core/collections/lists.h"
#include "core/text/tmptextresorces.h"
#include "model/mods/customcalls.h"

namespace corvantis {

std::vector<std::string> GetAllCallsIds(bool with911Calls) {
  const TmpTextResorces& index = TmpTextResorces::Get();
  std::vector<std::string> ids = index.allCallsIdsAllCallsIds;
  if (with911Calls) AddDistinctRange(ids, index.allCallsIdsAllCallsIdswith911CallsOnlnywith911Calls);
  AddDistinctRange(ids, std::views::keys(CustomCalls::calls));
  return ids;
}

}  // namespace corvantis
