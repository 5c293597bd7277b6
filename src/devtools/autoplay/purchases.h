// What the player for tests spends between two duties, by the requests that the shops make.
#pragma once

namespace corvantis::Purchases {

// A squad that nobody can drive is dissolved.
void FillSeats();
// First what the objectives ask for, and nothing else while that must be saved for. Then ordinary squads as the city
// needs them, one more after a duty in which help came too late more than once, specialists, and one of each camera and
// a drone.
void Shop();

}  // namespace corvantis::Purchases
