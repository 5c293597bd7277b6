#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <unordered_map>

#include "citydata/lines.h"
#include "citydata/regions.h"

namespace citydata {
namespace {

constexpr int ROUNDS = 12;
constexpr double REACH = 2.6;      // of guides, in cells
constexpr double FREE_COST = 1.5;  // of a point that stays where it is
constexpr double GUIDE_COST = 0.2;
constexpr double SPUR_WIDTH = 70;         // metres: two lanes and what lies between
constexpr double LEAST_SPUR = 2;          // times its width
constexpr double GUIDED_TOLERANCE = 0.4;  // how far the finished lines may deviate there, in cells

// The guides by the cells that they cross.
class Guides {
 public:
  Guides(const Grid& grid, const std::vector<Path>& lines) : grid_(grid) {
    for (size_t guide = 0; guide < lines.size(); ++guide)
      for (size_t i = 1; i < lines[guide].size(); ++i) {
        const Side side{static_cast<int>(guide), lines[guide][i - 1], lines[guide][i]};
        grid.VisitLine({side.from, side.to}, [&](int cell) { sides_[cell].push_back(side); });
      }
  }

  // The nearest point of each guide within reach.
  Path Near(Point p) const {
    const int range = static_cast<int>(std::ceil(REACH));
    const int x = grid_.Column(p.X), y = grid_.Row(p.Y);
    std::map<int, Point> nearest;
    for (int i = -range; i <= range; ++i)
      for (int j = -range; j <= range; ++j) {
        if (!grid_.Has(x + i, y + j)) continue;
        const auto sides = sides_.find(grid_.Index(x + i, y + j));
        if (sides == sides_.end()) continue;
        for (const Side& side : sides->second) {
          const Point candidate = Nearest(p, side.from, side.to);
          if (Distance(p, candidate) > REACH * grid_.cellSize) continue;
          const auto [found, first] = nearest.emplace(side.guide, candidate);
          if (!first && Distance(p, candidate) < Distance(p, found->second)) found->second = candidate;
        }
      }
    Path points;
    for (const auto& [guide, point] : nearest) points.push_back(point);
    return points;
  }

 private:
  struct Side {
    int guide;
    Point from, to;
  };
  const Grid& grid_;
  std::unordered_map<int, std::vector<Side>> sides_;
};

// Moves the points onto guides so that the way to the guides changes as little as possible from one point
// to the next: a border doesn't jump between the two lanes of a road.
// Returns how far each point may be off in the end.
std::vector<double> Pull(Path& line, const Guides& guides, double cellSize, double freeTolerance) {
  struct Choice {
    Point at;
    double cost;
    size_t before;
  };
  std::vector<std::vector<Choice>> choices(line.size());
  const auto square = [&](double x, double y) { return (x * x + y * y) / (cellSize * cellSize); };
  for (size_t i = 0; i < line.size(); ++i) {
    const Point p = line[i];
    choices[i].push_back({p, FREE_COST, 0});
    for (const Point& at : guides.Near(p)) choices[i].push_back({at, GUIDE_COST * square(at.X - p.X, at.Y - p.Y), 0});
    if (i == 0) continue;
    for (Choice& choice : choices[i]) {
      double best = INFINITY;
      for (size_t j = 0; j < choices[i - 1].size(); ++j) {
        const Choice& before = choices[i - 1][j];
        const Point q = line[i - 1];
        const double turn =
            square((choice.at.X - p.X) - (before.at.X - q.X), (choice.at.Y - p.Y) - (before.at.Y - q.Y));
        if (before.cost + turn < best) best = before.cost + turn, choice.before = j;
      }
      choice.cost += best;
    }
  }
  const auto cheaper = [](const Choice& a, const Choice& b) { return a.cost < b.cost; };
  const auto& last = choices.back();
  size_t at = std::min_element(last.begin(), last.end(), cheaper) - last.begin();
  std::vector<double> tolerances(line.size());
  for (size_t i = line.size(); i-- > 0;) {
    line[i] = choices[i][at].at;
    tolerances[i] = (at == 0 ? freeTolerance : GUIDED_TOLERANCE) * cellSize;
    at = choices[i][at].before;
  }
  return tolerances;
}

// Where a line goes along a street and comes back on it, it turns round at once.
void CutSpurs(Path& line, std::vector<double>& tolerances) {
  const double width = SPUR_WIDTH / GroundMeters(line.front());
  const auto gap = [&](std::pair<size_t, size_t> ends) { return Distance(line[ends.first], line[ends.second]); };
  for (size_t tip = 1; tip + 1 < line.size(); ++tip) {
    size_t from = tip, to = tip;
    while (from > 0 && to + 1 < line.size()) {
      const auto ends = std::ranges::min({std::pair(from - 1, to + 1), {from - 1, to}, {from, to + 1}}, {}, gap);
      if (gap(ends) > width) break;
      std::tie(from, to) = ends;
    }
    if (Length({line.begin() + from, line.begin() + to + 1}) < 2 * LEAST_SPUR * width) continue;
    line.erase(line.begin() + from + 1, line.begin() + to);
    tolerances.erase(tolerances.begin() + from + 1, tolerances.begin() + to);
    tip = from;
  }
}

void Relax(Path& line, bool ring) {
  const size_t count = line.size();
  Path relaxed = line;
  for (size_t i = 1; i + 1 < count; ++i) {
    relaxed[i].X = (line[i - 1].X + 2 * line[i].X + line[i + 1].X) / 4;
    relaxed[i].Y = (line[i - 1].Y + 2 * line[i].Y + line[i + 1].Y) / 4;
  }
  if (ring && count > 3) {
    relaxed[0].X = (line[count - 2].X + 2 * line[0].X + line[1].X) / 4;
    relaxed[0].Y = (line[count - 2].Y + 2 * line[0].Y + line[1].Y) / 4;
    relaxed[count - 1] = relaxed[0];
  }
  line = std::move(relaxed);
}

// Where borders meet, the roads that they follow cross: goes there step by step.
Point MeetingPoint(Point p, const Guides& guides) {
  for (int i = 0; i < ROUNDS; ++i) {
    const Path near = guides.Near(p);
    if (near.empty()) break;
    p = Middle(near);
  }
  return p;
}

}  // namespace

void SmoothBorders(std::vector<Border>& borders, const Grid& grid, const std::vector<Path>& lines, double tolerance) {
  const Guides guides(grid, lines);
  for (Border& border : borders) {
    Path& line = border.line;
    const bool ring = IsClosed(line);
    if (!ring) line.front() = MeetingPoint(line.front(), guides), line.back() = MeetingPoint(line.back(), guides);
    for (int i = 0; i < ROUNDS; ++i) Relax(line, ring);
    const Point from = line.front(), to = line.back();
    std::vector<double> tolerances = Pull(line, guides, grid.cellSize, tolerance);
    line.front() = ring ? line.back() : from;
    if (!ring) line.back() = to;
    CutSpurs(line, tolerances);
    line = Thin(line, [&](size_t i) { return tolerances[i]; });
  }
}

}  // namespace citydata
