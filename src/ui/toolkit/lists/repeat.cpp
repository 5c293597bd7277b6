/*
 * Keeps copies of a template in an unbroken run right behind it. Repeat finds that run by tag,
 * lengthens it where it is too short and hides what is too much, so that later calls can use it
 * again. RepeatBitByBit makes the first rows now and leaves the rest to RowsToCome.
 */
#include "ui/toolkit/lists/repeat.h"

#include <stdexcept>

#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {
namespace {

// Of "seatTemplate" they are named "seat".
std::string NameOfCopies(const engine::SceneObject& original) {
  // A name without that suffix, such as "star", gives "starCopy".
  const size_t suffix = original.name.rfind("Template");
  return suffix == std::string::npos ? original.name + "Copy" : original.name.substr(0, suffix);
}

}  // namespace

std::vector<engine::SceneObject*> Repeat(engine::SceneObject& original, size_t count) {
  const std::string name = NameOfCopies(original);
  const auto& siblings = original.Parent()->Children();
  std::vector<engine::SceneObject*> copies;
  size_t place = original.SiblingIndex() + 1;
  for (; place < siblings.size() && siblings[place]->tag == name; ++place) copies.push_back(siblings[place].get());
  while (copies.size() < count) {
    copies.push_back(&engine::World::Current().Copy(original, original.Parent()));
    copies.back()->name = copies.back()->tag = name;  // found by the tag, so that they may be renamed
    copies.back()->SetSiblingIndex(place++);
  }
  // With five copies and a count of 3, two are hidden but stay in the run.
  for (size_t i = 0; i < copies.size(); ++i) copies[i]->SetActive(i < count);
  copies.resize(count);
  return copies;
}

void RepeatBitByBit(engine::SceneObject& original, size_t count, RowsToCome::MakeRows make) {
  const size_t atOnce = std::min(count, RowsToCome::AT_ONCE);
  // Await cancels, too, but isn't reached when all rows are made at once.
  RowsToCome::Cancel(*original.Parent());
  make(atOnce);
  if (atOnce < count)
    RowsToCome::Await(*original.Parent(), *Repeat(original, atOnce).front(), count - atOnce, std::move(make));
}

engine::SceneObject& Part(engine::SceneObject& object, std::string_view name) {
  engine::SceneObject* part = object.Find(name);
  if (!part) throw std::runtime_error(object.name + " has no part named " + std::string(name));
  return *part;
}

void SetText(engine::SceneObject& object, std::string_view name, std::string keyOrText) {
  engine::SceneObject& part = Part(object, name);
  part.SetActive(!keyOrText.empty());
  part.Get<engine::Text>()->SetKey(std::move(keyOrText));
}

}  // namespace corvantis
