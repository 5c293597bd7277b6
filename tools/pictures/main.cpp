// makepictures SHEET FOLDER WIDTH[:SUFFIX]…
// Draws each <symbol> of an SVG sheet as FOLDER/<id><suffix>.png, in the proportions of the sheet's viewBox. What looks
// otherwise with the parts of <defs id="snow"> is also drawn so, as <id>_snow, and likewise in "rain". What has the
// class "lamp" is also drawn alone, as <id>_lamps.
#include <SDL_image.h>

#include <filesystem>
#include <iostream>
#include <memory>
#include <pugixml.hpp>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace {

using pugi::xml_node;

using Parts = std::vector<xml_node>;  // lists of them; an earlier one holds

xml_node FindPart(const Parts& parts, const std::string& id) {
  for (const xml_node list : parts)
    if (const xml_node part = list.find_child_by_attribute("id", id.c_str())) return part;
  throw std::runtime_error("no part is called \"" + id + "\"");
}

// The rasteriser knows neither <use> nor "currentColor": parts are copied in and given the colour around them.
void Expand(xml_node node, const Parts& parts, const char* color) {
  color = node.attribute("color").as_string(color);
  for (pugi::xml_attribute attribute : node.attributes())
    if (std::string_view(attribute.value()) == "currentColor") attribute = color;
  if (std::string_view(node.name()) == "use") {
    const xml_node part = FindPart(parts, node.attribute("href").as_string("#") + 1);
    const std::string shift = std::string(" translate(") + node.attribute("x").as_string("0") + " " +
                              node.attribute("y").as_string("0") + ")";
    const std::string transform = node.attribute("transform").value() + shift;
    node.remove_attribute("transform");
    node.append_attribute("transform") = transform.c_str();
    node.set_name("g");
    node.append_copy(part);
  }
  for (const xml_node child : node.children()) Expand(child, parts, color);
}

// Leaves only the lamps, and tells whether there are any.
bool KeepLamps(xml_node node) {
  if (std::string_view(node.attribute("class").value()) == "lamp") return true;
  bool hasLamps = false;
  for (xml_node child = node.first_child(); child;) {
    const xml_node next = child.next_sibling();
    if (KeepLamps(child))
      hasLamps = true;
    else
      node.remove_child(child);
    child = next;
  }
  return hasLamps;
}

// Empty for the lamps of what has none.
std::string AsDocument(xml_node symbol, const Parts& parts, bool onlyLamps = false) {
  pugi::xml_document document;
  xml_node root = document.append_child("svg");
  root.append_copy(symbol.parent().attribute("viewBox"));
  xml_node drawing = root.append_copy(symbol);
  drawing.set_name("g");
  Expand(drawing, parts, "#000000");
  if (onlyLamps && !KeepLamps(drawing)) return {};
  std::ostringstream text;
  document.save(text);
  return text.str();
}

void Draw(const std::string& svg, int width, const std::filesystem::path& file) {
  const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> source(
      SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size())), SDL_RWclose);
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> picture(IMG_LoadSizedSVG_RW(source.get(), width, 0),
                                                                     SDL_FreeSurface);
  if (!picture || IMG_SavePNG(picture.get(), file.c_str()) != 0)
    throw std::runtime_error(file.string() + ": " + SDL_GetError());
}

}  // namespace

int main(int count, char** arguments) try {
  if (count < 4) throw std::runtime_error("usage: makepictures SHEET FOLDER WIDTH[:SUFFIX]...");
  pugi::xml_document sheet;
  if (const pugi::xml_parse_result result = sheet.load_file(arguments[1]); !result)
    throw std::runtime_error(std::string(arguments[1]) + ": " + result.description());
  const std::filesystem::path folder = arguments[2];
  std::filesystem::create_directories(folder);
  const xml_node root = sheet.document_element(), parts = root.child("defs");
  const auto draw = [&](const std::string& svg, const std::string& id) {
    for (const std::string size : std::span(arguments, count).subspan(3)) {
      const size_t colon = size.find(':');
      Draw(svg, std::stoi(size), folder / (id + (colon == size.npos ? "" : size.substr(colon + 1)) + ".png"));
    }
  };
  for (const xml_node symbol : root.children("symbol")) {
    const std::string id = symbol.attribute("id").value(), svg = AsDocument(symbol, {parts});
    draw(svg, id);
    for (const xml_node weather : root.children("defs"))
      if (const std::string name = weather.attribute("id").value(); !name.empty())
        if (const std::string inIt = AsDocument(symbol, {weather, parts}); inIt != svg) draw(inIt, id + "_" + name);
    if (const std::string lamps = AsDocument(symbol, {parts}, true); !lamps.empty()) draw(lamps, id + "_lamps");
  }
  return 0;
} catch (const std::exception& failure) {
  std::cerr << failure.what() << "\n";
  return 1;
}
