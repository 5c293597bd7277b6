// Places on the globe and the way between them.
#pragma once

namespace corvantis {

struct GeoCoordinates {
  float Latitude = 0, Longitude = 0;  // degrees
};

class UnitOfLength {
 public:
  static const UnitOfLength Kilometers, NauticalMiles, Miles;

  explicit constexpr UnitOfLength(double fromMilesFactor) : _fromMilesFactor(fromMilesFactor) {}
  constexpr double ConvertFromMiles(double input) const { return _fromMilesFactor * input; }

 private:
  double _fromMilesFactor;
};
inline constexpr UnitOfLength UnitOfLength::Kilometers{1.609344};
inline constexpr UnitOfLength UnitOfLength::NauticalMiles{0.8684};
inline constexpr UnitOfLength UnitOfLength::Miles{1};

// Along the great circle.
double DistanceTo(GeoCoordinates base, GeoCoordinates target, UnitOfLength unit = UnitOfLength::Kilometers);

}  // namespace corvantis
