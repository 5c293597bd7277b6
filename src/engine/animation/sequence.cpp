#include "engine/animation/sequence.h"

#include <algorithm>

#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"

namespace engine {
namespace {

std::filesystem::path SequenceFile(const std::string& name) {
  return PathBelow(GameFolders().data / "sequences", name + ".xml");
}

void ReadClip(XmlFile& file, pugi::xml_node element, Sequence& sequence) {
  const Type* type = Type::Find(element.name());
  if (!type || !type->create || !type->Is(TypeOf<SequenceClip>())) {
    const std::string found = file.Where(element) + ": found " + element.name();
    return file.problems.push_back({LogLevel::ERROR, found + ", expected a track or a clip"});
  }
  const std::shared_ptr<void> clip = type->create();
  if (file.Read(*type, clip.get(), element))
    sequence.clips.push_back(std::static_pointer_cast<SequenceClip>(type->Cast(clip, TypeOf<SequenceClip>())));
}

float LastMoment(const Sequence& sequence) {
  float end = 0;
  for (const Track& track : sequence.tracks)
    if (!track.keys.empty()) end = std::max(end, track.keys.back().time);
  for (const auto& clip : sequence.clips) end = std::max(end, clip->start + clip->length);
  return end;
}

}  // namespace

bool Sequence::Exists(const std::string& name) {
  std::error_code none;
  return IsPlainName(name) && std::filesystem::exists(SequenceFile(name), none);
}

std::unique_ptr<Sequence> Sequence::Load(const std::string& name) try {
  return Read(ReadFile(SequenceFile(name)), name + ".xml");
} catch (const std::exception& failure) {
  LogError("The sequence " + name + " can't be read: " + failure.what());
  return nullptr;
}

std::unique_ptr<Sequence> Sequence::Read(std::string_view xml, std::string fileName) {
  XmlFile file(xml, std::move(fileName));
  auto sequence = std::make_unique<Sequence>();
  for (const pugi::xml_node element : file.Root().children()) {
    if (element.type() != pugi::node_element) continue;
    if (std::string_view(element.name()) != "track")
      ReadClip(file, element, *sequence);
    else if (Track track; file.Read(TypeOf<Track>(), &track, element))
      sequence->tracks.push_back(std::move(track));
  }
  sequence->length = file.Root().attribute("length").as_float(LastMoment(*sequence));
  Log(file.problems);
  return sequence;
}

}  // namespace engine
