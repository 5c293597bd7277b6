#include "story/storymodulelistdata.h"

#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "story/storymodule.h"

namespace corvantis {

void StoryModuleListData::Describe(engine::Members<StoryModuleListData>& m) {
  m.XmlElement("data")("storyModules", &StoryModuleListData::storyModules).Xml("storyModule").XmlFlat();
}

std::shared_ptr<StoryModuleListData> StoryModuleListData::FromXml(std::string_view data, std::string dataFileName) {
  engine::XmlFile file(data, std::move(dataFileName));
  const auto list = engine::ReadXml<StoryModuleListData>(file);
  if (engine::HasErrors(file.problems)) throw std::invalid_argument(engine::ToText(file.problems));
  engine::Log(file.problems);
  return list;
}

std::shared_ptr<StoryModuleListData> StoryModuleListData::FromStreamingAssets(std::string_view filePath) {
  return FromXml(engine::ReadFile(engine::PathBelow(engine::GameFolders().data, filePath)), std::string(filePath));
}

std::shared_ptr<StoryModuleListData> StoryModuleListData::FromFile(const std::filesystem::path& path) try {
  return FromXml(engine::ReadFile(path), path.string());
} catch (const std::filesystem::filesystem_error& failure) {
  engine::LogError("Fail read Scenario StoryModuleListData path=" + path.string());
  engine::LogException(failure);
  return nullptr;
}

}  // namespace corvantis
