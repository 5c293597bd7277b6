#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "content/people/peopleenums.h"
#include "engine/base/members.h"

namespace corvantis {

// One file of the data folder's "Names".
struct Names {
  static constexpr const char* typeName = "Names";
  static void Describe(engine::Members<Names>& members);

  std::vector<std::string> maleNames, femaleNames, maleSurnames;
  std::vector<std::string> femaleSurnames;  // empty: women have those of the men
  std::string format = "{0} {1}";           // of first name and surname
};

// The names of one country, or of "dogs". Before it is initialized it gives placeholders and a warning.
class NamesDatabase {
 public:
  // "Default" for a country without a file of its own.
  static std::string GetFileName(std::string_view countryCode);
  // Throws where not even the default names are there.
  void Initialize(std::string_view countryCode);

  std::string RandomName(Sex sex) const;
  std::string RandomSurname(Sex sex) const;
  std::string FullName(const std::string& name, const std::string& surname) const;

 private:
  bool CheckLoaded() const;

  std::optional<Names> names_;
};

}  // namespace corvantis
