/*
 * Fills the asset tables from an XML file and the picture store from the data folder and the mods,
 * then hands layouts and texts a function each for finding pictures in that store. Both functions
 * go through the `instance` pointer at each call and give an empty sprite while it is null. They
 * differ for an unknown name, which a text must be able to notice.
 */
#include "catalogue/assets/assettablelibrary.h"

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/mods.h"
#include "catalogue/vehicletype.h"
#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/graphics/image.h"

namespace corvantis {
namespace {

engine::Sprite FindPicture(std::string_view name) {
  const AssetTableLibrary* library = AssetTableLibrary::instance;
  return library ? library->stringToSprite.GetSprite(name) : engine::Sprite();
}

// Where there is none, the text shows the icon of this name.
engine::Sprite FindForText(std::string_view name) {
  const AssetTableLibrary* library = AssetTableLibrary::instance;
  // The name is tested first, so that an unknown one gives an empty sprite and not whatever
  // FindPicture answers for it.
  return library && library->stringToSprite.SpriteContains(name) ? FindPicture(name) : engine::Sprite();
}

engine::Sprite PaleTile() {
  engine::Picture pixel(1, 1);
  std::ranges::fill(pixel.pixels, 96);
  engine::Sprite tile = engine::SpriteOf(pixel);
  tile.size = {64, 64};
  return tile;
}

}  // namespace

void AssetTables::Describe(engine::Members<AssetTables>& m) {
  using A = AssetTables;
  m.XmlElement("assetTables")("sceneTypeIcons", &A::sceneTypeIcons);
  m("incidentTimeOut", &A::incidentTimeOut)("incidentTimeOutSpeedAnimationPulse",
                                            &A::incidentTimeOutSpeedAnimationPulse);
  m("damagePerDistansBomb", &A::damagePerDistansBomb);
}

void AssetTableLibrary::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  const std::filesystem::path& data = engine::GameFolders().data;
  // Naming the base's operator replaces the AssetTables part alone; `stringToSprite` is left as it
  // is.
  AssetTables::operator=(*Serializer::LoadXml<AssetTables>(data / "AssetTables/assetTables.xml"));
  stringToSprite.defaultSprite = PaleTile();
  for (const char* folder : {VehicleType::ICONS_FOLDER, EquipmentType::ICONS_FOLDER, "Graphics/Icons/Symbols"})
    stringToSprite.LoadFolder(data, folder);
  for (const char* folder : {"Faces", "Flags"}) stringToSprite.OfferFolder(data / folder);
  LoadModPictures(stringToSprite);
  // The finders are handed over last, when the store has been filled.
  engine::Image::SetFinder(FindPicture);
  engine::Fonts::Current().SetSprites(FindForText);
}

}  // namespace corvantis
