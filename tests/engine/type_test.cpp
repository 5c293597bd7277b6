/*
 * Describes a small class hierarchy and then uses it only through its descriptions: finding
 * members by name, calling functions with loosely typed arguments, turning texts into values and
 * filling a container. The Describe functions supply the names, and Value carries objects and
 * arguments into the calls and back out.
 */
#include "engine/base/type.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/base/event.h"
#include "engine/base/value.h"

namespace engine {
namespace {

enum class Rank { CADET = 1, CHIEF = 7 };
ENUMERATORS(Rank, CADET, CHIEF)

struct Person {
  virtual ~Person() = default;
  static constexpr const char* typeName = "Person";
  static void Describe(Members<Person>& m) {
    m("name", &Person::name)("rank", &Person::rank).Property("greeting", &Person::Greeting);
    m.Function("Rename", &Person::Rename, CALLABLE).Function("Meet", &Person::Meet);
  }
  std::string Greeting() const { return "I am " + name; }
  // Repeats the text and returns the length of the result, so that one call shows both arguments
  // arriving and a number coming back: \"Bo\" twice is 4.
  int Rename(const std::string& to, int times) {
    for (name.clear(); times > 0; --times) name += to;
    return static_cast<int>(name.size());
  }
  Person* Meet(Person& other) { return &other; }
  std::string name;
  Rank rank = Rank::CADET;
};

// The described base doesn't stand at the start of the object.
struct Medic : Subscriber, Person {
  static constexpr const char* typeName = "Medic";
  static void Describe(Members<Medic>& m) { m.Base<Person>()("skill", &Medic::skill); }
  float skill = 0.5f;
};
// Makes the type known by its name, which Type::Find relies on below.
REGISTER_TYPE(Medic);

TEST(Type, MembersOfBasesAreReachedInDerivedObjects) {
  auto object = std::make_shared<Medic>();
  // The value is made from a pointer to the base, yet it has to report the type of the whole
  // object.
  const Value value = Value::Of(std::static_pointer_cast<Person>(object));
  const Type& type = *value.GetType();
  EXPECT_EQ(type.name, "Medic");
  EXPECT_EQ(&type, Type::Find("Medic"));
  const Member* name = type.FindMember("name");
  // The member was described for Person, which starts further inside a Medic. In gets the address
  // of the Medic and has to add that distance, otherwise the text would be written over the
  // Subscriber.
  EXPECT_TRUE(Value("Ana").Write(name->type(), name->In(object.get())));
  EXPECT_EQ(object->name, "Ana");
  EXPECT_EQ(type.FindProperty("greeting")->get(object.get()).ToText(), "I am Ana");
  EXPECT_EQ(value.As<Person>(), static_cast<Person*>(object.get()));
}

TEST(Type, FunctionsTakeTypedArguments) {
  Medic ana, ben;
  const Type& type = TypeOf<Medic>();
  const Function* rename = type.FindFunction("Rename");
  EXPECT_EQ(rename->marks, CALLABLE);
  // Both arguments are texts, and the second is converted to the int that the function takes.
  EXPECT_EQ(rename->call(&ana, {"Bo", "2"}), Value(4));
  EXPECT_EQ(ana.name, "BoBo");
  EXPECT_THROW(rename->call(&ana, {"Bo", "two"}), std::invalid_argument);
  EXPECT_THROW(rename->call(&ana, {"Bo"}), std::invalid_argument);
  EXPECT_EQ(type.FindFunction("Meet")->call(&ana, {Value::Of(&ben)}).As<Medic>(), &ben);
  // Meet takes a reference, so an empty value can't be passed on and is refused.
  EXPECT_THROW(type.FindFunction("Meet")->call(&ana, {Value()}), std::invalid_argument);
}

TEST(Type, TextsBecomeValuesOnlyWhenTheyFit) {
  struct Case {
    const Type& type;
    const char* text;
    const char* back;  // null: refused
  };
  // Limits are tested at the last value that fits and the first that doesn't. Numbers may have
  // blanks around them, while texts keep theirs. An enumerator is found by its exact name or its
  // number and is written back by name.
  const Case cases[] = {
      {TypeOf<int8_t>(), "127", "127"},
      {TypeOf<int8_t>(), "128", nullptr},
      {TypeOf<uint16_t>(), "-1", nullptr},
      {TypeOf<int64_t>(), "-9223372036854775808", "-9223372036854775808"},
      {TypeOf<uint64_t>(), "18446744073709551615", "18446744073709551615"},
      {TypeOf<float>(), " 0.1 ", "0.1"},
      {TypeOf<float>(), "1,5", nullptr},
      {TypeOf<double>(), "1e300", "1E+300"},
      {TypeOf<bool>(), "True", "true"},
      {TypeOf<bool>(), "yes", nullptr},
      {TypeOf<Rank>(), "CHIEF", "CHIEF"},
      {TypeOf<Rank>(), "7", "CHIEF"},
      {TypeOf<Rank>(), "chief", nullptr},
      {TypeOf<std::string>(), " a b ", " a b "},
  };
  for (const Case& c : cases) {
    std::string text;
    // Eight bytes are enough room for each of the numbers, truth values and enumerators in the
    // table; only texts need a real string to be written to.
    int64_t number = 0;
    void* place = c.type.kind == Kind::TEXT ? static_cast<void*>(&text) : &number;
    ASSERT_EQ(FromText(c.type, place, c.text), c.back != nullptr) << c.text;
    if (c.back) {
      EXPECT_EQ(ToText(c.type, place), c.back);
    }
  }
}

TEST(Type, ContainersAreWalkedWithoutTemplates) {
  std::map<std::string, std::vector<int>> map{{"a", {1, 2}}};
  const Type& type = TypeOf<decltype(map)>();
  const std::string key = "b";
  // Inserting a key without a value creates an empty list and returns its place in the map. The
  // element type of the map then appends a number there, which is filled in through the returned
  // pointer.
  void* list = type.insert(&map, &key);
  *static_cast<int*>(type.element().append(list)) = 3;
  EXPECT_THAT(map, testing::ElementsAre(testing::Pair("a", testing::ElementsAre(1, 2)),
                                        testing::Pair("b", testing::ElementsAre(3))));
}

}  // namespace
}  // namespace engine
