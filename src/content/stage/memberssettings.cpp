#include "content/stage/memberssettings.h"

namespace corvantis {
namespace {

struct Row {
  OnsiteItemType item;
  BaseWork work[static_cast<size_t>(WorkTable::DOG) + 1];
};

using enum OnsiteItemType;
// clang-format off
constexpr Row ROWS[] = {
  //                      police       medical      doctor      fire         robot    dog
  {SUSPECT_FIGHTING,    {{12, 0.5f},  {0, 1},      {0, 1},     {0, 1},      {},      {12, 0}}},
  {SUSPECT_IN_CHAINS,   {{6, 1},      {},          {},         {},          {},      {}}},
  {SUSPECT,             {{7, 1},      {},          {},         {},          {},      {}}},
  {INJURED,             {{5, 0.2f},   {10, 1},     {10, 1},    {3, 0.3f},   {},      {}}},
  {INJURED_HEAVY,       {{8, 0.1f},   {15, 1},     {15, 1},    {12, 0.1f},  {},      {}}},
  {INJURED_UNSTABLE,    {{11, 0.1f},  {20, 1},     {20, 2},    {16, 0.1f},  {},      {}}},
  {DYING,               {{11, 0.1f},  {20, 0.25f}, {20, 1},    {16, 0.15f}, {},      {}}},
  {INJURED_TO_HOSPITAL, {{},          {9, 10},     {9, 10},    {},          {},      {}}},
  {FIRE,                {{},          {},          {},         {25, 1.5f},  {},      {}}},
  {TECH,                {{3, 0.5f},   {2, 0.2f},   {2, 0.2f},  {15, 1.5f},  {},      {}}},
  {DEAD,                {{1, 1},      {3, 1},      {3, 1},     {},          {},      {}}},
  {SEARCH,              {{4, 0.75f},  {1, 0.5f},   {1, 0.5f},  {10, 1},     {},      {10, 1.5f}}},
  {WORK_POLICE,         {{10, 1},     {},          {},         {},          {},      {}}},
  {WORK_MEDICAL,        {{},          {10, 1},     {10, 1},    {},          {},      {}}},
  {BOMB,                {{9, 0.1f},   {},          {},         {},          {10, 5}, {}}},
  {ONSITE_SEARCH,       {{4, 0.75f},  {1, 0.5f},   {1, 0.5f},  {10, 1},     {},      {10, 1.5f}}},
};
// clang-format on

}  // namespace

BaseWork GetBaseWork(WorkTable table, OnsiteItemType item) {
  for (const Row& row : ROWS)
    if (row.item == item) return row.work[static_cast<int>(table)];
  return {};
}

}  // namespace corvantis
