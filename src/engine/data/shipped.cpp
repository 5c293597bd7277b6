/*
 * Reads an XML document below the data folder into an object, and turns any standard exception on
 * the way into a logged error, so that the caller goes on.
 */
#include "engine/data/shipped.h"

#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"

namespace engine {

void ReadShipped(const Type& type, void* object, const std::string& path) try {
  XmlFile document(ReadFile(PathBelow(GameFolders().data, path)), path);
  ReadXml(type, object, document);
  Log(document.problems);
} catch (const std::exception& failure) {
  LogError(path + " can't be read: " + failure.what());
}

}  // namespace engine
