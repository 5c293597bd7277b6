// The style table: the interface's colours, motion and named sets of attributes, from one file.
//   <color name="panel" value="#10171C" alpha="0.95"/>
//   <motion name="hover" seconds="0.08"/>
//   <style name="panel" add="Box" Box.color="panel" Box.radius="12"/>
//   <style name="sheet" style="panel" Box.radius="16"/>                     takes over what "panel" sets
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

struct LayoutAttribute {
  std::string name, value;
  std::string source;  // "file:line"
};

class Styles {
 public:
  // Problems are logged as "file:line: …".
  void Load(const std::filesystem::path& file);

  // A name, "#RRGGBB" or "#RRGGBBAA", each also with an opacity: "panel 50%".
  bool FindColor(std::string_view text, Color& color) const;
  // For code. An unknown name is logged and gives magenta, or 0.
  Color GetColor(std::string_view name) const;
  float Seconds(std::string_view motion) const;
  // Null for an unknown name.
  const std::vector<LayoutAttribute>* Find(std::string_view style) const;

 private:
  std::map<std::string, Color, std::less<>> colors_;
  std::map<std::string, float, std::less<>> motions_;
  std::map<std::string, std::vector<LayoutAttribute>, std::less<>> styles_;
};

}  // namespace engine
