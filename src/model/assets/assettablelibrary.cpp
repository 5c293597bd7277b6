/*
 * Loads the game's tables and pictures and lets images and fonts find pictures by name.
 * InitializeSingleton fills the library first and then hands FindPicture to the interface, which
 * from then on reaches the library through its static instance.
 */
#include "model/assets/assettablelibrary.h"

#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/graphics/image.h"
#include "model/catalogue/vehicletype.h"
#include "model/mods/mods.h"
#include "staff/gear/equipmenttype.h"

namespace corvantis {
namespace {

// Looks up the instance on each call, so the finders hold no pointer of their own to the library.
// While there is no library, the picture is empty.
engine::Sprite FindPicture(std::string_view name) {
  const AssetTableLibrary* library = AssetTableLibrary::instance;
  return library ? library->stringToSprite.GetSprite(name) : engine::Sprite();
}

}  // namespace

void AssetTables::Describe(engine::Members<AssetTables>& m) {
  using A = AssetTables;
  m.XmlElement("assetTables")("sceneTypeIcons", &A::sceneTypeIcons);
  m("incidentTimeOut", &A::incidentTimeOut)("incidentTimeOutSpeedAnimationPulse",
                                            &A::incidentTimeOutSpeedAnimationPulse);
  // The quoted text names the value in the data, so its spelling must stay the same as in the
  // files.
  m("damagePerDistansBomb", &A::damagePerDistansBomb);
}

void AssetTableLibrary::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  const std::filesystem::path& data = engine::GameFolders().data;
  // Assigns only the part inherited from AssetTables; the pictures are not touched. The result is
  // used without a test, so the file has to be there and readable.
  AssetTables::operator=(*Serializer::LoadXml<AssetTables>(data / "AssetTables/assetTables.xml"));
  for (const char* folder : {VehicleType::ICONS_FOLDER, EquipmentType::ICONS_FOLDER})
    stringToSprite.LoadFolder(data, folder);
  // These are only listed here, and each is read when it is first asked for.
  for (const char* folder : {"Faces", "Flags"}) stringToSprite.OfferFolder(data / folder);
  // Comes after the game's own icons, because a picture added later takes the place of one with
  // the same name.
  LoadModPictures(stringToSprite);
  engine::Image::SetFinder(FindPicture);
  engine::Fonts::Current().SetSprites(FindPicture);
}

}  // namespace corvantis
