#include "ui/ingame/search/searchareas.h"

#include <algorithm>
#include <array>

#include "config/cityconfig.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "engine/scene/world.h"
#include "engine/ui/layout/layouts.h"
#include "engine/view/lineview.h"
#include "map/layers.h"
#include "ui/ingame/input/gamekeys.h"
#include "ui/ingame/map/mapcellgrid.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"
#include "units/search/search.h"
#include "units/search/searchgrids.h"

namespace corvantis {
namespace {

constexpr float SEARCH_OUTLINE_ALPHA = 0.6f;

float SearchCellSpacing() { return Config::instance().devConfig.incidents->searchSpaceBetweanSearch; }

const char* ColorOf(const Search& search, const GridResolver& resolver) {
  if (resolver.isSearched) return "searchCellWorked";
  return search.MainSceneIsResolving() ? "searchCellCovered" : "searchCell";
}

std::array<engine::Vector3, 4> SquareAround(engine::Vector3 center, float side) {
  const engine::Vector3 east{side / 2, 0, 0}, north{0, 0, side / 2};
  return {center - east - north, center - east + north, center + east + north, center + east - north};
}

}  // namespace

void SearchAreas::Show(SearchGrids& grids, const MapGrid& map) {
  grids_ = &grids;
  const int cellsPerTile = Config::instance().devConfig.cityGeometry->cellsPerTile;
  squares_ = &MapCellGrid::Create("searchGrid", map, cellsPerTile, SearchCellSpacing());
  outlines_ = &engine::World::Current().Create("outlines", &squares_->Object()).Add<engine::LineView>();
  outlines_->lines = std::make_shared<engine::LineMesh>();
  outlines_->sortingLayer = GRIDS_SORTING_LAYER;
  outlines_->order = 1;
  GameKeys::SearchGridPressed.Add(this, [this] { squares_->Object().SetActive(!squares_->IsActive()); });
}

void SearchAreas::Update() {
  if (auto cells = CellsToShow(); cells != shown_) {
    if (shown_.empty()) squares_->Object().SetActive(true);  // the key hides what is seen, not what comes up later
    shown_ = std::move(cells);
    Draw();
  }
}

std::vector<SearchAreas::ShownCell> SearchAreas::CellsToShow() const {
  std::vector<ShownCell> cells;
  if (!grids_) return cells;
  for (const Search* search : grids_->searches)
    if (search && (ViewData::IsVisible(MapLayer::SEARCH_AREAS) || search == grids_->activeSearch.Get()))
      for (const GridResolver& resolver : search->Cells()) cells.push_back({resolver.cell, ColorOf(*search, resolver)});
  return cells;
}

void SearchAreas::Draw() {
  squares_->Clear();
  outlines_->lines->Clear();
  for (const auto& [cell, name] : shown_) {
    const engine::Color color = StyleColor(name);
    squares_->Colorize(cell, color);
    outlines_->lines->Add(SquareAround(grids_->CenterOf(cell), grids_->GridSize() - SearchCellSpacing()),
                          {.pixels = 1.5f}, {color.r, color.g, color.b, SEARCH_OUTLINE_ALPHA}, true);
  }
}

}  // namespace corvantis
