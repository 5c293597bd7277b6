/*
 * Names the list of shared routes without needing the definition of OsmRoute.
 */
#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class OsmRoute;
using OsmRoutes = std::vector<std::shared_ptr<OsmRoute>>;

}  // namespace corvantis
