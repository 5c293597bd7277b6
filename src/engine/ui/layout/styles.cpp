/*
 * Loads the table of colours, motions and styles and answers lookups in it. Load reads from top to
 * bottom, and colours and styles may build on earlier entries, so the order in the file matters.
 * Bad entries are passed to the report and loading goes on, while exceptions from reading the file
 * reach the caller. FindColor serves both the loading and the later lookups.
 */
#include "engine/ui/layout/styles.h"

#include <charconv>
#include <set>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/text/number.h"
#include "engine/text/words.h"

namespace engine {

void Styles::Load(const std::filesystem::path& path, const Report& report) {
  const XmlFile file(ReadFile(path), path.filename());
  // The kind is part of the key, so a colour and a style may share a name. A repeated colour or
  // motion replaces the earlier one, while a repeated style adds to its attributes.
  std::set<std::pair<std::string, std::string>> named;
  for (const pugi::xml_node& node : file.Root().children()) {
    if (node.type() != pugi::node_element) continue;
    const std::string_view kind = node.name();
    const std::string name = node.attribute("name").value();
    if (!named.emplace(kind, name).second) report(file.Where(node) + ": \"" + name + "\" is defined twice");
    if (kind == "color") {
      // Joined into the form that FindColor reads, such as "#10171C 95%". The value may also name
      // a colour defined above.
      std::string text = node.attribute("value").value();
      if (node.attribute("opacity")) text += std::string(" ") + node.attribute("opacity").value();
      if (!FindColor(text, colors_[name])) report(file.Where(node) + ": \"" + text + "\" is no colour");
    } else if (kind == "motion") {
      const auto seconds = ToNumber<float>(node.attribute("seconds").value());
      if (!seconds) report(file.Where(node) + ": a motion needs its seconds");
      // A motion without readable seconds is still entered, with 0, so later lookups find it.
      motions_[name] = seconds.value_or(0);
    } else if (kind == "style") {
      std::vector<LayoutAttribute>& style = styles_[name];
      for (const LayoutAttribute& attribute : AttributesOf(file, node)) {
        if (attribute.name == "name") continue;
        if (attribute.name != "style") {
          style.push_back(attribute);
          continue;
        }
        // The attributes of a base are copied in where "style" stands, so what is written after it
        // comes later in the list. Changes to the base further down don't reach the copy.
        for (const std::string_view base : SplitWords(attribute.value)) {
          // A style can't take itself: that would insert a vector's own range into it, which isn't
          // allowed.
          const auto* taken = base == name ? nullptr : Find(base);
          if (taken)
            style.insert(style.end(), taken->begin(), taken->end());
          else
            report(attribute.source + ": no style is named \"" + std::string(base) + "\" above");
        }
      }
    } else {
      report(file.Where(node) + ": found " + std::string(kind) + ", expected color, motion or style");
    }
  }
}

bool Styles::FindColor(std::string_view text, Color& color) const {
  const std::vector<std::string_view> words = SplitWords(text);
  if (words.empty() || words.size() > 2) return false;
  const std::string_view name = words[0];
  if (name.starts_with('#')) {
    uint32_t rgb = 0;
    const char* end = name.data() + name.size();
    // Exactly six hex digits after the sign; parsing must reach the end, so "#12G456" fails.
    if (name.size() != 7 || std::from_chars(name.data() + 1, end, rgb, 16).ptr != end) return false;
    color = Color::Hex(rgb);
  } else {
    const auto found = colors_.find(name);
    if (found == colors_.end()) return false;
    color = found->second;
  }
  if (words.size() == 1) return true;
  // The opacity needs its percent sign; "panel 50" is refused.
  const auto opacity =
      words[1].ends_with('%') ? ToNumber<float>(words[1].substr(0, words[1].size() - 1)) : std::nullopt;
  // Replaces the colour's own opacity instead of multiplying it: if panel has 95%, "panel 50%" has
  // an alpha of 0.5.
  if (opacity) color.a = *opacity / 100;
  return opacity.has_value();
}

// The result points into the table and isn't a copy, so it must not outlive these styles.
const std::vector<LayoutAttribute>* Styles::Find(std::string_view style) const {
  const auto found = styles_.find(style);
  return found != styles_.end() ? &found->second : nullptr;
}

// White is set beforehand because FindColor leaves the colour alone when it doesn't know the name.
Color Styles::GetColor(std::string_view name) const {
  Color color = WHITE;
  if (!FindColor(name, color)) LogError("No colour is named " + std::string(name));
  return color;
}

float Styles::Seconds(std::string_view motion) const {
  const auto found = motions_.find(motion);
  if (found != motions_.end()) return found->second;
  LogError("No motion is named " + std::string(motion));
  return 0;
}

}  // namespace engine
