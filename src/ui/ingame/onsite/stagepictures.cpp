#include "ui/ingame/onsite/stagepictures.h"

#include "engine/files/folders.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/texture.h"
#include "engine/jobs/jobs.h"
#include "engine/ui/graphics/image.h"

namespace corvantis {

void StagePictures::Show(engine::Image& image, const std::string& name) {
  const auto [entry, isNew] = pictures_.try_emplace(name);
  engine::Sprite& sprite = entry->second.sprite;
  if (isNew) {
    const auto file = engine::GameFolders().data / "Stages" / (name + ".png");
    entry->second.reading = engine::Jobs::Current().Run(
        [file](std::stop_token) { return engine::LoadPicture(file); },
        [&sprite](std::future<engine::Picture> read) { sprite = engine::SpriteOf(read.get()); });
  }
  if (image.GetSprite().texture != sprite.texture) image.SetSprite(sprite);
}

}  // namespace corvantis
