// The style table: the interface's colours, its motion and named sets of attributes.
//   <color name="panel" value="#10171C" opacity="95%"/>
//   <motion name="hover" seconds="0.08"/>
//   <style name="panel" add="Box" Box.color="panel" Box.radius="12"/>
//   <style name="sheet" style="panel" Box.radius="16"/>
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/ui/layout/layoutattribute.h"

namespace engine {

class Styles {
 public:
  using Report = std::function<void(const std::string& problem)>;  // "file:line: …"
  void Load(const std::filesystem::path& file, const Report& report);

  // A name or "#RRGGBB", alone or with an opacity: "panel 50%".
  bool FindColor(std::string_view text, Color& color) const;
  // Null for an unknown name.
  const std::vector<LayoutAttribute>* Find(std::string_view style) const;

  // For code. An unknown name is logged and gives white, or 0.
  Color GetColor(std::string_view name) const;
  float Seconds(std::string_view motion) const;

 private:
  std::map<std::string, Color, std::less<>> colors_;
  std::map<std::string, float, std::less<>> motions_;
  std::map<std::string, std::vector<LayoutAttribute>, std::less<>> styles_;
};

}  // namespace engine
