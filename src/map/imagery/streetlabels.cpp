#include "map/imagery/streetlabels.h"

#include <map>
#include <numeric>
#include <optional>

namespace corvantis {
namespace {

using engine::Vector2;

// Pixels a metre.
constexpr float FIRST_SCALE = 0.16f, LAST_SCALE = 3, SCALE_STEP = 1.26f;
// Pixels.
constexpr float CLEARANCE = 44;    // between the middle lines of two labels
constexpr float REPETITION = 560;  // between two of the same name; also more than any label is long
constexpr float MOST_BEND = 3;     // of the street under a label
constexpr float STRIDE = 24;       // between the places that are tried
constexpr int MOST_PLACES = 4096;  // on each side of a street's middle, whatever a file says of its length

float LeastScale(MapFeature feature) {
  if (feature >= MapFeature::SECONDARY) return FIRST_SCALE;
  return feature == MapFeature::TERTIARY ? 0.2f : feature == MapFeature::RESIDENTIAL ? 0.4f : 0.7f;
}

float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

// A street's course, measured.
class Course {
 public:
  explicit Course(const std::vector<Vector2>& points) : points_(points), along_{0} {
    for (size_t i = 1; i < points.size(); ++i) along_.push_back(along_.back() + Distance(points[i - 1], points[i]));
  }

  float Length() const { return along_.back(); }
  Vector2 At(float along) const {
    const size_t next = NextPoint(along);
    return Lerp(points_[next - 1], points_[next], engine::InverseLerp(along_[next - 1], along_[next], along));
  }
  // The direction of the stretch around a place, if it is straight enough.
  std::optional<Vector2> StraightAround(float middle, float half, float bend) const {
    const Vector2 start = At(middle - half), end = At(middle + half), center = At(middle);
    const Vector2 direction = (end - start).Normalized();
    const auto strays = [&](Vector2 point) { return std::abs(Cross(direction, point - center)) > bend; };
    if (Distance(start, end) < 2 * half - bend || strays(start)) return {};
    for (size_t i = NextPoint(middle - half); i < points_.size() && along_[i] < middle + half; ++i)
      if (strays(points_[i])) return {};
    return direction;
  }

 private:
  size_t NextPoint(float along) const {
    return std::upper_bound(along_.begin() + 1, along_.end() - 1, along) - along_.begin();
  }

  const std::vector<Vector2>& points_;
  std::vector<float> along_;
};

// The labels at one scale, in pixels.
class Sheet {
 public:
  Sheet(const std::vector<Street>& streets, float scale) : streets_(streets), scale_(scale) {}

  void Add(const StreetLabel& label) {
    const Stroke stroke = StrokeOf(label);
    cells_[CellOf(stroke.center)].push_back(stroke);
  }
  bool HasRoomFor(const StreetLabel& label) const {
    const Stroke stroke = StrokeOf(label);
    const auto [column, row] = CellOf(stroke.center);
    for (int x = column - 1; x <= column + 1; ++x)
      for (auto cell = cells_.lower_bound({x, row - 1}); cell != cells_.upper_bound({x, row + 1}); ++cell)
        for (const Stroke& other : cell->second)
          if (stroke.Disturbs(other)) return false;
    return true;
  }

 private:
  struct Stroke {
    const std::string* name;
    Vector2 center, direction;
    float half;

    float DistanceTo(Vector2 point) const {
      return Distance(point, center + direction * std::clamp(Dot(point - center, direction), -half, half));
    }
    bool Disturbs(const Stroke& other) const {
      const float apart = Distance(center, other.center);
      if (apart < REPETITION && *name == *other.name) return true;
      if (apart > half + other.half + CLEARANCE) return false;
      const int steps = static_cast<int>(half / STRIDE) + 1;
      for (int i = -steps; i <= steps; ++i)
        if (other.DistanceTo(center + direction * (half * i / steps)) < CLEARANCE) return true;
      return false;
    }
  };
  using Cell = std::pair<int, int>;

  static Cell CellOf(Vector2 point) { return {std::floor(point.x / REPETITION), std::floor(point.y / REPETITION)}; }
  Stroke StrokeOf(const StreetLabel& label) const {
    const Street& street = streets_[label.street];
    return {&street.name, label.center * scale_, label.direction, street.nameWidth / 2};
  }

  const std::vector<Street>& streets_;
  const float scale_;
  std::map<Cell, std::vector<Stroke>> cells_;
};

// Tries the street's middle first, then places further and further to both sides.
void PlaceAlong(size_t street, const Course& course, float width, float scale, Sheet& sheet,
                std::vector<StreetLabel>& labels) {
  const float half = width / 2 / scale, play = course.Length() / 2 - half;
  for (int step = 0; step < MOST_PLACES && step * STRIDE / scale < play; ++step)
    for (const int side : {-1, 1}) {
      const float middle = course.Length() / 2 + side * step * STRIDE / scale;
      const std::optional<Vector2> direction = course.StraightAround(middle, half, MOST_BEND / scale);
      if (!direction) continue;
      const StreetLabel label{street, course.At(middle), direction->x < 0 ? -*direction : *direction, scale};
      if (!sheet.HasRoomFor(label)) continue;
      sheet.Add(label);
      labels.push_back(label);
    }
}

}  // namespace

std::vector<StreetLabel> PlaceStreetLabels(const std::vector<Street>& streets, float unitsPerMeter) {
  std::vector<Course> courses;
  for (const Street& street : streets) courses.emplace_back(street.course);
  std::vector<size_t> byRank(streets.size());
  std::iota(byRank.begin(), byRank.end(), 0);
  std::ranges::stable_sort(byRank, std::greater(),
                           [&](size_t i) { return std::pair(streets[i].feature, courses[i].Length()); });

  std::vector<StreetLabel> labels;
  for (float pixelsPerMeter = FIRST_SCALE; pixelsPerMeter < LAST_SCALE; pixelsPerMeter *= SCALE_STEP) {
    const float scale = pixelsPerMeter / unitsPerMeter;
    Sheet sheet(streets, scale);
    for (const StreetLabel& label : labels) sheet.Add(label);
    for (const size_t i : byRank)
      if (pixelsPerMeter >= LeastScale(streets[i].feature) && streets[i].nameWidth < REPETITION - CLEARANCE)
        PlaceAlong(i, courses[i], streets[i].nameWidth, scale, sheet, labels);
  }
  return labels;
}

}  // namespace corvantis
