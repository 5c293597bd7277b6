#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace corvantis {

class DistrictsData;

// The city of the game that is being set up.
struct ChosenCity {
  std::shared_ptr<DistrictsData> districts;  // all of them
  std::string cityFileName;                  // its id, in a campaign; empty in free play
  std::optional<int64_t> osmId;              // where it came from the servers

  bool IsCampaign() const { return !cityFileName.empty(); }
};

}  // namespace corvantis
