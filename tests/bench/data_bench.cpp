#include <benchmark/benchmark.h>

#include "engine/data/json.h"
#include "engine/data/xml.h"

namespace {

using namespace engine;

enum class Work { POLICE, MEDICAL, FIRE };
ENUMERATORS(Work, POLICE, MEDICAL, FIRE)

struct Squad;

struct Member {
  virtual ~Member() = default;
  static constexpr const char* typeName = "BenchMember";
  static void Describe(Members<Member>& m);
  std::string name = "Margarethe Hoffmann", gear = "gear_standard";
  std::weak_ptr<Squad> squad;
  Work work = Work::FIRE;
  int rank = 3, salary = 1250;
  float experience = 17.25f, skill = 0.8f;
  bool injured = false;
};
struct Medic : Member {
  static constexpr const char* typeName = "BenchMedic";
  static void Describe(Members<Medic>& m) { m.Base<Member>()("treated", &Medic::treated); }
  std::vector<int> treated{3, 14, 15};
};
REGISTER_TYPE(Medic);

struct Squad {
  static constexpr const char* typeName = "BenchSquad";
  static void Describe(Members<Squad>& m) { m("id", &Squad::id)("members", &Squad::members); }
  std::string id = "squad";
  std::vector<std::shared_ptr<Member>> members;
};

struct Level {
  static constexpr const char* typeName = "BenchLevel";
  static void Describe(Members<Level>& m) { m("members", &Level::members)("squads", &Level::squads); }
  std::vector<std::shared_ptr<Member>> members;
  std::vector<std::shared_ptr<Squad>> squads;
};

void Member::Describe(Members<Member>& m) {
  m("name", &Member::name)("gear", &Member::gear)("squad", &Member::squad)("work", &Member::work);
  m("rank", &Member::rank)("salary", &Member::salary)("experience", &Member::experience)("skill", &Member::skill);
  m("injured", &Member::injured);
}

Level LevelOf(int objects) {
  Level level;
  for (int i = 0; i < objects / 5; ++i) {
    auto& squad = level.squads.emplace_back(std::make_shared<Squad>());
    for (int k = 0; k < 4; ++k) {
      const auto member = k % 2 ? std::make_shared<Member>() : std::make_shared<Medic>();
      member->squad = squad, member->experience = static_cast<float>(i) / 7;
      squad->members.push_back(member);
      level.members.push_back(member);
    }
  }
  return level;
}

void WriteGraph(benchmark::State& state) {
  const Level level = LevelOf(100'000);
  const auto layout = static_cast<JsonLayout>(state.range(0));
  Problems problems;
  size_t size = 0;
  for (auto _ : state) size = WriteGraph(level, layout, problems).size();
  state.counters["MB"] = static_cast<double>(size) / 1e6;
}
BENCHMARK(WriteGraph)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void ReadGraph(benchmark::State& state) {
  Problems problems;
  const std::string text = WriteGraph(LevelOf(100'000), JsonLayout::INDENTED, problems);
  for (auto _ : state) benchmark::DoNotOptimize(ReadGraph<Level>(text, problems));
  if (!problems.empty()) state.SkipWithError("the graph didn't come back");
}
BENCHMARK(ReadGraph)->Unit(benchmark::kMillisecond);

struct Element {
  static constexpr const char* typeName = "BenchElement";
  static void Describe(Members<Element>& m) {
    m("id", &Element::id).XmlAttribute()("properties", &Element::properties).XmlAttribute();
    m("actionOnEnd", &Element::actionOnEnd).XmlAttribute();
  }
  std::string id = "injured", properties = "isActive = 1; healthLevel = 30; workAmount = 12;",
              actionOnEnd = "EndScene()";
};
struct Incident {
  static constexpr const char* typeName = "BenchIncident";
  static void Describe(Members<Incident>& m) {
    m.XmlElement("incident")("id", &Incident::id).XmlAttribute()("elements", &Incident::elements).XmlFlat();
    m.XmlItem<Element>("injured");
  }
  std::string id = "car_accident";
  std::vector<Element> elements = std::vector<Element>(20);
};

void ReadContentFile(benchmark::State& state) {
  const std::string text = WriteXml(std::vector<Incident>(850));
  for (auto _ : state) {
    XmlFile file(text, "incidents.xml");
    benchmark::DoNotOptimize(ReadXml<std::vector<Incident>>(file));
    if (!file.problems.empty()) state.SkipWithError("the file wasn't read whole");
  }
  state.counters["MB"] = static_cast<double>(text.size()) / 1e6;
}
BENCHMARK(ReadContentFile)->Unit(benchmark::kMillisecond);

}  // namespace
