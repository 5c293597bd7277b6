/*
 * Puts street and number together in a country's own form, and tells from the text alone what a
 * street name or an address holds. StreetAddress looks the country up in a table of formats;
 * HasNoHouses and StreetOf need no country, as they go by endings, spaces and digits.
 */
#include "core/geo/streetaddress.h"

#include <algorithm>

#include "engine/base/ignorecase.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

struct AddressForm {
  const char* address;
  std::string_view countries;
};
// Elsewhere the number follows the street.
constexpr AddressForm ADDRESS_FORMS[] = {
    {"{1} {0}",
     "AU BB BD BF BM BS BZ CA CI CM CY DZ EG FJ FR GB GF GG GH GI GP GY HK IE IM IN JE JM JO KE KY LB LK LU MA MC "
     "MG ML MM MQ MT MU MY NC NG NZ PF PG PH PK RE SA SG SN TH TN TT UG US VN ZA ZM ZW"},
    {"{0}, {1}", "AD AM AR BR BY ES GE KG KZ MD PT RU TJ TM UA UZ"},
    {"{0}{1}号", "CN"},
    {"{0}{1}號", "TW"},
};

}  // namespace

std::string StreetAddress(const std::string& country, const std::string& street, const std::string& number) {
  // The codes are parted by spaces, so a two-letter code can't match across two of them. An empty
  // country would be found in the first row, which is why it is tested for below.
  const auto form = std::ranges::find_if(
      ADDRESS_FORMS, [&](const AddressForm& f) { return f.countries.find(country) != f.countries.npos; });
  const bool isUsual = country.empty() || form == std::end(ADDRESS_FORMS);
  // "US" gives "5 High Street" and "RU" gives "Street, 5"; "DE" is in no row and takes the usual
  // form.
  return engine::Format(isUsual ? "{0} {1}" : form->address, street, number);
}

bool HasNoHouses(const std::string& street) {
  constexpr std::string_view ENDINGS[] = {"roundabout",   "interchange", "tunnel",
                                          "racing track", "kreisel",     "kreisverkehr"};
  return std::ranges::any_of(ENDINGS, [name = std::string_view(street)](std::string_view ending) {
    // The length is compared first, since the unsigned subtraction would wrap for a shorter name.
    // The ending needn't be a word of its own: "Eurotunnel" counts.
    return name.size() >= ending.size() && engine::EqualIgnoringCase(name.substr(name.size() - ending.size()), ending);
  });
}

std::string StreetOf(const std::string& address) {
  const size_t first = address.find(' '), last = address.rfind(' ');
  const auto hasDigitAt = [&](size_t i) { return i < address.size() && address[i] >= '0' && address[i] <= '9'; };
  // Without a space both positions are npos, and last + 1 would wrap to 0, so this comes before
  // the cuts. A number in front wins over one at the end: "5 Road 66" gives "Road 66".
  if (first == address.npos) return address;
  if (hasDigitAt(0)) return address.substr(first + 1);
  return hasDigitAt(last + 1) ? address.substr(0, last) : address;
}

}  // namespace corvantis
