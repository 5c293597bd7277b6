#include "calls/callids.h"

#include "core/collections/lists.h"
#include "core/text/tmptextresorces.h"

namespace corvantis {

std::vector<std::string> GetAllCallsIds(bool with911Calls) {
  const TmpTextResorces& index = TmpTextResorces::Get();
  std::vector<std::string> ids = index.allCallsIdsAllCallsIds;
  if (with911Calls) AddDistinctRange(ids, index.allCallsIdsAllCallsIdswith911CallsOnlnywith911Calls);
  return ids;
}

}  // namespace corvantis
