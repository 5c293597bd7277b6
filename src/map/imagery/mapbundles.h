// The bundles of an installed city: Bundles/NAME in its map's folder, each with its box in NAME.json.
#pragma once
#include <memory>
#include <string>

#include "core/update/routineresponse.h"
#include "engine/base/routine.h"
#include "map/data/mapbundle.h"

namespace corvantis::MapBundles {

// Leaves the bundle that covers all these tiles; none where there is none, or it can't be read. The last one stays in
// memory for the next game, unless the city is installed anew.
engine::Routine Find(std::string city, BundleBbox tiles, RoutineResponse<std::shared_ptr<const MapBundle>> found);

}  // namespace corvantis::MapBundles
