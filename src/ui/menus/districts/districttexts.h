// What the districts view says about a district and about the choice.
#pragma once
#include <string>

namespace corvantis {

class DistrictBounds;
class DistrictChoice;

namespace DistrictTexts {

inline bool forCheatShowIDDistrict = false;  // for who writes districts into content: tooltips tell the id

std::string Brief(const DistrictBounds& district);  // "2.35 km², Residential"
std::string Tooltip(const DistrictChoice& choice, size_t district);
// What choosing it would take, or why it can't be chosen.
std::string Prospect(const DistrictChoice& choice, size_t district);
// What is missing before the game can go on, or that nothing is.
std::string Verdict(const DistrictChoice& choice);

}  // namespace DistrictTexts
}  // namespace corvantis
