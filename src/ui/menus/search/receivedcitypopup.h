#pragma once

namespace corvantis {

struct FoundCity;

namespace ReceivedCityPopUp {

// Asks in the main menu whether to play a city that a server has suggested.
void Show(const FoundCity& city);

}  // namespace ReceivedCityPopUp
}  // namespace corvantis
