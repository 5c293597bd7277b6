#include "mods/incidentsoverridesfile.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/longestid.h"
#include "engine/text/format.h"
#include "engine/text/number.h"

namespace corvantis {
namespace {

constexpr char CSV_DELIMETER = ';';

using Row = std::vector<std::string>;

std::vector<Row> RowsOf(std::string_view text) {
  std::vector<Row> rows;
  for (const auto piece : std::views::split(text, '\n')) {
    std::string_view line(piece.begin(), piece.end());
    if (line.ends_with('\r')) line.remove_suffix(1);
    Row& row = rows.emplace_back();
    for (const auto cell : std::views::split(line, CSV_DELIMETER)) row.emplace_back(cell.begin(), cell.end());
    if (row.empty()) row.emplace_back();
  }
  return rows;
}

bool IsBlank(const Row& row) { return row.size() == 1 && row.front().empty(); }

}  // namespace

void DistrictIncidents::Describe(engine::Members<DistrictIncidents>& m) {
  m("id", &DistrictIncidents::id)("incidents", &DistrictIncidents::incidents);
}

void IncidentsOverridesFile::Describe(engine::Members<IncidentsOverridesFile>& m) {
  m("countries", &IncidentsOverridesFile::countries)("districts", &IncidentsOverridesFile::districts);
}

IncidentsOverridesFile IncidentsOverridesFile::FromCsv(std::string_view text, std::string_view fileName) {
  const std::vector<Row> rows = RowsOf(text);
  const size_t top = std::ranges::find_if_not(rows, IsBlank) - rows.begin();
  if (top == rows.size()) return {};
  const Row& header = rows[top];
  if (header.size() < 2 && rows.size() > top + 1)
    engine::LogError(engine::Format("{0}:{1}: found \"{2}\", expected columns with a {3} between them", fileName,
                                    top + 1, header.front(), std::string(1, CSV_DELIMETER)));
  std::vector<std::vector<IncidentPopularityOverride>> columns(header.size());
  for (size_t line = top + 1; line < rows.size(); ++line) {
    const Row& row = rows[line];
    if (row.size() > header.size())
      throw std::invalid_argument("line " + std::to_string(line + 1) + " has more cells than the header");
    if (row.size() < header.size() && !IsBlank(row))
      engine::LogWarning(engine::Format("{0}:{1}: found {2} cells, expected {3} as in the header", fileName, line + 1,
                                        row.size(), header.size()));
    if (row.front().size() > engine::LONGEST_ID)  // each cell of its row takes a copy
      throw std::invalid_argument("line " + std::to_string(line + 1) + " begins with more than " +
                                  std::to_string(engine::LONGEST_ID) + " letters, expected an incident's id");
    for (size_t column = 1; column < row.size(); ++column)
      if (const auto number = engine::ToNumber<float>(row[column]); number && std::isfinite(*number))
        columns[column].push_back({row.front(), *number});
      else if (!row[column].empty())
        engine::LogWarning(
            engine::Format("{0}:{1}: found \"{2}\", expected a number like 0.5", fileName, line + 1, row[column]));
  }

  IncidentsOverridesFile file;
  for (size_t column = 1; column < header.size(); ++column) {
    if (const auto district = engine::ToNumber<int64_t>(header[column]))
      file.districts.push_back({*district, std::move(columns[column])});
    else
      file.countries.push_back({header[column], std::move(columns[column])});
  }
  return file;
}

}  // namespace corvantis
